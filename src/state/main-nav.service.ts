import { Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';

/** Whether the bar with the request manager's lists stands over the pages. Off at every start. */
@Injectable({ providedIn: 'root' })
export class MainNavService {
  private readonly showRequestStack = new BehaviorSubject(false);

  isShowCacheActive(): Observable<boolean> {
    return this.showRequestStack.asObservable();
  }

  toggleShowCache(): void {
    this.showRequestStack.next(!this.showRequestStack.value);
  }
}
