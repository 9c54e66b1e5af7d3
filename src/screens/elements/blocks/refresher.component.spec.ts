// @vitest-environment jsdom
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { FirstScreen } from '../../../device/first-screen';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import { AppDatenRefreshAction } from '../../../state/actions';
import { PullControlComponent } from './pull-control.component';
import { RefresherComponent } from './refresher.component';

// The order in `steps` is the point: the queues are cleared before the reload is dispatched, and
// closing hangs on a timer alone.
it('frees hanging requests, then reloads, and closes without waiting for the answer', async () => {
  const steps: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: FirstScreen, useValue: { shown: Promise.resolve() } },
      { provide: FenroManagerService, useValue: { clearQueries: () => steps.push('clear') } },
      { provide: Store, useValue: { dispatch: ({ type }: { type: string }) => steps.push(type) } },
    ],
  });
  // The control's own element only works inside a scrolling page.
  TestBed.overrideComponent(PullControlComponent, {
    set: { imports: [], schemas: [CUSTOM_ELEMENTS_SCHEMA] },
  });
  const fixture = TestBed.createComponent(RefresherComponent);
  // The control is created only after a resolved promise and a dynamic import; without this wait
  // the query below would find no element.
  await vi.dynamicImportSettled();
  // Faked only after loading, but before the event, so that the timer started by the refresh runs
  // on the fake clock.
  vi.useFakeTimers();
  // A view container inserts beside its host, not inside it, hence the search from the parent.
  const refresher = fixture.nativeElement.parentElement.querySelector('ion-refresher');
  refresher.complete = () => steps.push('closed');
  refresher.dispatchEvent(new CustomEvent('ionRefresh'));
  // The control closes after 600 ms: at 599 it is still open, one more closes it.
  vi.advanceTimersByTime(599);
  expect(steps).toEqual(['clear', AppDatenRefreshAction.type]);
  vi.advanceTimersByTime(1);
  expect(steps.at(-1)).toBe('closed');
  vi.useRealTimers();
});
