// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, Subject, of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { NetworkService } from '../device/network';
import { ScannerService } from '../device/scanner/scanner.service';
import { Shell } from '../device/shell';
import { UpdateService } from '../screens/start/update-modal/update.service';
import { AuthService } from '../session/auth.service';
import { AppConfigService } from '../state/app-config';
import { AppComponent } from './app.component';

// Vitest lifts this above the imports, so the component under test gets an empty class in place of
// the menu.
vi.mock('./main-nav/main-nav.component', () => ({ MainNavComponent: class {} }));

/**
 * One list for service calls and store actions alike, so that the tests can check their order
 * across both.
 */
const done: string[] = [];
const note = (what: string) => () => void done.push(what);

/**
 * Shared by all tests: one that sets `asking` has to set it back.
 */
const scanner = { scanStop: note('scanStop'), asking: false };

/**
 * Creates the component without rendering it, which is why ngOnInit() is called by hand.
 */
function start({ inside = true, fast = true, lumoAutoUpdate = true } = {}) {
  const shell = { inside, paused$: new Subject<void>(), resumed$: new Subject<void>() };
  const signedIn = new BehaviorSubject(false);
  TestBed.configureTestingModule({
    providers: [
      { provide: Shell, useValue: shell },
      {
        provide: Store,
        useValue: { select: () => signedIn, dispatch: ({ type }: { type: string }) => done.push(type) },
      },
      { provide: ScannerService, useValue: scanner },
      { provide: UpdateService, useValue: { checkUpdate: note('checkUpdate') } },
      { provide: AuthService, useValue: { handleAuthentication: note('handleAuthentication') } },
      { provide: AppConfigService, useValue: { getConfig: () => ({ lumoAutoUpdate }) } },
      {
        provide: NetworkService,
        useValue: { isNetworkFast: () => fast, networkInformations: () => of(null, {}, {}) },
      },
    ],
  });
  TestBed.runInInjectionContext(() => new AppComponent()).ngOnInit();
  // Reading empties the list, so each check sees only what came after the one before.
  return { ...shell, signedIn, since: () => done.splice(0) };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  done.length = 0;
  // Vitest runs a function returned from beforeEach as the cleanup after the test.
  return () => vi.useRealTimers();
});

it("answers the shell's pause and resume, and switches the sync on once", () => {
  const app = start();
  // The network gives null and then two readings, yet there is one check: null is skipped and only
  // the first reading counts.
  expect(app.since()).toEqual(['handleAuthentication', 'checkUpdate']);
  vi.advanceTimersByTime(500);
  expect(app.since()).toEqual(['[FenroClientManager] Start Sync']);
  app.paused$.next();
  expect(app.since()).toEqual(['scanStop', '[GandroActions] App in den Pause Modus versetzt (Pause Event)']);
  app.resumed$.next();
  expect(app.since()).toEqual(['checkUpdate', '[GandroActions] App Ausführung fortsetzen. (Resume Event)']);
});

it('knows nothing of the pause in which the phone asks for the camera, nor of the return from it', () => {
  const app = start();
  app.since();
  scanner.asking = true;
  app.paused$.next();
  // The question is over before the app resumes, so the component must go by what it noted at the
  // pause.
  scanner.asking = false;
  app.resumed$.next();
  expect(app.since()).toEqual([]);
  app.paused$.next();
  app.resumed$.next();
  // Two entries for the pause and two for the resume; the start of the sync isn't among them,
  // because the fake clock stands still.
  expect(app.since()).toHaveLength(4);
});

it.each([{ fast: false }, { lumoAutoUpdate: false }])('looks for no update with %o', (given) => {
  const app = start(given);
  app.resumed$.next();
  // The list was not emptied after the start, so this covers the first network reading as well as
  // the resume.
  expect(app.since()).not.toContain('checkUpdate');
});

it('hands over the menu and asks for the rights at every sign-in', () => {
  const app = start({ inside: false });
  // Outside the shell no timer is set, so even running them all adds no start of the sync.
  vi.runAllTimers();
  expect(app.since()).toEqual(['handleAuthentication']);
  const handedOver = [
    '[Navi] Navigation setzen',
    '[Navi] Environment Dev setzen',
    '[Zugriff] Zugriffe laden',
  ];
  // The second true shows that a new sign-in after a sign-out sends everything again.
  for (const signedIn of [true, false, true]) {
    app.signedIn.next(signedIn);
    expect(app.since()).toEqual(signedIn ? handedOver : []);
  }
});
