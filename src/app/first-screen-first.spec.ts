// @vitest-environment jsdom
import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { FirstScreen } from '../device/first-screen';
import { firstScreenFirst } from './first-screen-first';

// The fake clock has to stand before the first request: the interceptor sets its timer of 3000 ms
// when a request is subscribed to.
it('holds the back end back until the first screen is there, but not for ever', async () => {
  vi.useFakeTimers();
  let show = () => {};
  const shown = new Promise<void>((resolve) => (show = resolve));
  TestBed.configureTestingModule({
    providers: [
      { provide: FirstScreen, useValue: { shown } },
      provideHttpClient(withInterceptors([firstScreenFirst])),
      provideHttpClientTesting(),
    ],
  });
  // Matching takes the found requests out of the controller, so a second call counts only what has
  // gone out since.
  const sent = (url: string) => TestBed.inject(HttpTestingController).match(url).length;
  const ask = (url: string) => TestBed.inject(HttpClient).get(url).subscribe();
  // Without /vexo/api/ in its address a request passes straight through.
  ask('assets/config/app.json');
  expect(sent('assets/config/app.json')).toBe(1);

  ask('http://server/vexo/api/a');
  await vi.advanceTimersByTimeAsync(2000);
  expect(sent('http://server/vexo/api/a')).toBe(0);
  // 2000 and 1000 ms add up to the longest wait of 3000.
  await vi.advanceTimersByTimeAsync(1000);
  expect(sent('http://server/vexo/api/a')).toBe(1);

  ask('http://server/vexo/api/b');
  show();
  // Advancing by 0 ms lets promise callbacks run but leaves b's own timer far from its end, so
  // only the shown screen can have let b out.
  await vi.advanceTimersByTimeAsync(0);
  expect(sent('http://server/vexo/api/b')).toBe(1);
  vi.useRealTimers();
});
