// @vitest-environment jsdom
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { type Action, Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { Navigation } from '../../../state/navigation';
import type { Page } from '../../../state/pages';
import { DialogPage } from './dialog-page';
import type { ButtonDeed } from './dialog-view';

@Component({ selector: 'app-page', template: '' })
class PageComponent {}

/**
 * As a host directive, `DialogPage` listens on this component's element, and the injection below
 * yields that same instance.
 */
@Component({ selector: 'app-dialog', template: '', hostDirectives: [DialogPage] })
class DialogComponent {
  readonly dialog = inject(DialogPage);
}

const yes: Action = { type: 'yes' };

/** A dialog below the tour page; `react` stands for the reactions to what it dispatches. */
async function openDialog(react: (navigation: Navigation) => void = () => undefined) {
  // Each entry joins the action's type with the address at the moment of dispatch, which shows
  // whether the dialog had already been left.
  const seen: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'home', component: PageComponent },
        { path: 'saubere-waesche/tour', component: PageComponent },
        { path: 'saubere-waesche/kunde/:kunde_id', component: PageComponent },
        { path: 'saubere-waesche/dialoge/alles-eingeladen', component: DialogComponent },
        { path: 'saubere-waesche/dialoge/container-schon-eingeladen', component: PageComponent },
      ]),
      {
        provide: Store,
        useValue: {
          selectSignal: () => () => '',
          dispatch: ({ type }: Action) => {
            seen.push(`${type} on ${TestBed.inject(Router).url}`);
            // Runs inside the dispatch, so a page that it opens falls within the callback that
            // `press` hands to `openedDuring`.
            react(TestBed.inject(Navigation));
          },
        },
      },
    ],
  });
  const harness = await RouterTestingHarness.create();
  const { dialog } = await harness.navigateByUrl(
    '/saubere-waesche/dialoge/alles-eingeladen?returnUrl=%2Fsaubere-waesche%2Ftour',
    DialogComponent,
  );
  // No Ionic outlet runs here to send its lifecycle events, so the test sends the one that calls
  // `entered()`.
  harness.routeNativeElement!.dispatchEvent(new Event('ionViewWillEnter'));
  return { dialog, seen, harness, url: () => TestBed.inject(Router).url };
}

describe('a dialog', () => {
  it('goes back after what it dispatched', async () => {
    const { dialog, seen, url } = await openDialog();
    // `finish` is `press` with actions alone, so `back` falls to "after": the action is logged on
    // the dialog's address, and only then comes the tour page.
    await dialog.finish(yes);
    expect(seen).toEqual([
      'yes on /saubere-waesche/dialoge/alles-eingeladen?returnUrl=%2Fsaubere-waesche%2Ftour',
    ]);
    expect(url()).toBe('/saubere-waesche/tour');
  });

  it('leaves a refusal on the screen that a reaction opened meanwhile', async () => {
    const { dialog, url } = await openDialog((navigation) =>
      navigation.open('saubere-waesche/dialoge/container-schon-eingeladen', null),
    );
    await dialog.finish(yes);
    expect(url()).toBe('/saubere-waesche/dialoge/container-schon-eingeladen');
  });

  // In both cases the reaction asks for a page but the driver gets no new one to see. `press` must
  // then count nothing as opened, or he would be stuck on the dialog.
  it.each([
    ['does not exist', 'nowhere' as Page],
    ['is the dialog itself', 'saubere-waesche/dialoge/alles-eingeladen' as Page],
  ])('goes back all the same when the page that a reaction asked for %s', async (_, page) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { dialog, url } = await openDialog((navigation) => navigation.open(page, null));
    await dialog.finish(yes);
    expect(url()).toBe('/saubere-waesche/tour');
  });

  // Without `to` the way leads through `leave()` to the `returnUrl`, the tour page; with "home" it
  // leads through `back('/home')`.
  it.each<[page: string, to?: Page]>([['saubere-waesche/tour'], ['home', 'home']])(
    'dispatches on the page %s when told to leave first',
    async (page, to) => {
      const { dialog, seen } = await openDialog();
      // With "before", `press` waits for the navigation and dispatches only if it succeeded, so
      // the logged address is that of the page below.
      await dialog.press({ actions: [yes], back: 'before', to });
      expect(seen).toEqual([`yes on /${page}`]);
    },
  );

  it('leads home when the page that a button names does not exist', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { dialog, url } = await openDialog();
    await dialog.press({ actions: [yes], to: 'nowhere' as Page });
    expect(url()).toBe('/home');
  });

  it('acts once when a button is tapped twice, and again as long as it stays', async () => {
    const { dialog, seen } = await openDialog();
    // Both calls start before either is awaited. The first sets `leaving` before its first pause,
    // so the second returns at once.
    const tapTwice = (deed: ButtonDeed) => Promise.all([dialog.press(deed), dialog.press(deed)]);
    // The address stays the same, so `leaving` is false again at the end and the next pair of taps
    // gets through once more.
    await tapTwice({ actions: [yes], back: 'never' });
    expect(seen).toHaveLength(1);
    await tapTwice({ actions: [yes] });
    // One action from each pair: 1 + 1.
    expect(seen).toHaveLength(2);
  });

  it('finds the way to and back to a page whose id looks like a way of its own', async () => {
    const { url } = await openDialog();
    const navigation = TestBed.inject(Navigation);
    // The id is a path segment of its own. Its slash and question mark are encoded, "../7?x"
    // becoming "..%2F7%3Fx", so it neither climbs a level nor starts a query.
    await navigation.open(['saubere-waesche/kunde', '../7?x'], null);
    const customer = '/saubere-waesche/kunde/..%2F7%3Fx';
    expect(url()).toBe(customer);
    await navigation.back('/home');
    // Now the address goes in as a finished string. Encoding it again would turn "%2F" into
    // "%252F" and name another id.
    await navigation.back(customer);
    expect(url()).toBe(customer);
  });

  it.each([
    ['a later page returns to it without one', ''],
    ['it is opened from itself', '?returnUrl=%2Fsaubere-waesche%2Fdialoge%2Falles-eingeladen'],
  ])('keeps its way back when %s', async (_, query) => {
    const { dialog, harness, url } = await openDialog();
    // Only the query changes, so the router keeps the component, and `dialog` is still the one on
    // the screen.
    await harness.navigateByUrl(`/saubere-waesche/dialoge/alles-eingeladen${query}`);
    // An empty deed dispatches nothing and just goes back. In the second case, following the new
    // `returnUrl` would lead to the dialog again.
    await dialog.press({});
    expect(url()).toBe('/saubere-waesche/tour');
  });
});
