import { Injectable, type Type } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** What a screen may carry to bring a test panel of its own along. */
export interface TestedScreen {
  testComponentType?: Type<unknown> | null;
  /** Prepares the panel for being created. */
  testComponentResolver?: { resolveComponentFactory(type: Type<unknown>): Type<unknown> };
}

/** Keeps the test panel of the screen that was shown last. */
@Injectable({ providedIn: 'root' })
export class TestingService {
  readonly testComponentType$ = new BehaviorSubject<Type<unknown> | null>(null);
  readonly testComponentInstance$ = new BehaviorSubject<Type<unknown> | null>(null);

  publishTest({ testComponentType, testComponentResolver }: TestedScreen): void {
    if (!testComponentType) return;
    this.testComponentType$.next(testComponentType);
    if (testComponentResolver) {
      this.testComponentInstance$.next(testComponentResolver.resolveComponentFactory(testComponentType));
    }
  }
}
