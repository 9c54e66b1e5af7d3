// @vitest-environment jsdom
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { DeferBlockBehavior, DeferBlockState, TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import { AppDatenRefreshAction } from '../../../state/actions';
import { RefresherComponent } from './refresher.component';

it('frees hanging requests, then reloads, and closes without waiting for the answer', async () => {
  const steps: string[] = [];
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      { provide: FenroManagerService, useValue: { clearQueries: () => steps.push('clear') } },
      { provide: Store, useValue: { dispatch: ({ type }: { type: string }) => steps.push(type) } },
    ],
  });
  // The control's own element only works inside a scrolling page.
  TestBed.overrideComponent(RefresherComponent, { set: { imports: [], schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  const fixture = TestBed.createComponent(RefresherComponent);
  const [control] = await fixture.getDeferBlocks();
  await control.render(DeferBlockState.Complete);
  vi.useFakeTimers();
  const refresher = fixture.nativeElement.querySelector('ion-refresher');
  refresher.complete = () => steps.push('closed');
  refresher.dispatchEvent(new CustomEvent('ionRefresh'));
  vi.advanceTimersByTime(599);
  expect(steps).toEqual(['clear', AppDatenRefreshAction.type]);
  vi.advanceTimersByTime(1);
  expect(steps.at(-1)).toBe('closed');
  vi.useRealTimers();
});
