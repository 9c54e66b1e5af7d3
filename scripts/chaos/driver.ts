import type { Locator, Page } from '@playwright/test';
import { backKey, choose, enter, turnWheel } from '../../e2e/driver';
import { cockpitCode, holdCode, placeCode, shownPage, vehicleCode } from '../../e2e/fixtures';
import type { SystemBrowser } from '../../e2e/system-browser';
import type { Chance } from './chance';
import type { Switches } from '../../simulator/switches/client';
import { type Ledger, office } from './ledger';
import { type Tour, room, swapVehicles } from './plan';
import { countEmpties, goBack, hasEmpty, isUnloading, lacksPlace, settled, startScanner } from './tour-page';

const button = (page: Page, name: string) => shownPage(page).getByRole('button', { name, exact: true });

/** Knows what is still to be done today, whatever happens to his phone. */
export class Driver {
  /** Where he signs in. */
  browser!: SystemBrowser;
  /** How many vehicles he has chosen so far. */
  choices = 0;
  /** The page before him isn't that of his tour: he has scanned a wrong vehicle, or the tour is over. */
  private astray = false;
  /** The empty containers on the vehicle, as he has counted them before he drove off. */
  private empties: string[] = [];

  constructor(
    private readonly tours: Tour[],
    /** By customer. */
    private readonly dirtyLaundry: Map<string, string[]>,
    private readonly chance: Chance,
    private readonly ledger: Ledger,
    private readonly switches: Switches,
  ) {}

  /** What he does on each page. */
  private readonly deeds: readonly [address: RegExp, deed: (page: Page) => Promise<unknown>][] = [
    [/^\/$/, (page) => page.waitForURL(/home|anmelden/, { waitUntil: 'commit' })],
    [/^\/anmelden$/, (page) => this.signIn(page, 'Anmelden')],
    [/^\/home$/, (page) => this.chooseTour(page)],
    [/\/fahrzeug$/, (page) => shownPage(page).getByRole('button', { name: this.tour.name }).click()],
    [/\/(einladen-|ausladen-)?tour$/, (page) => this.workAtRamp(page)],
    [/\/alles-eingeladen$/, (page) => this.press(page, 'Losfahren...', this.about('touren/einladenfertig'))],
    [/\/tour-starten$/, (page) => this.startTour(page)],
    [/\/tour-gestartet$/, (page) => this.driveOn(page)],
    [/\/kunde-info\//, (page) => this.press(page, 'Angekommen')],
    [/\/beim-kunden\//, (page) => this.workAtCustomer(page)],
    [/\/beim-kunden-fertig\//, (page) => this.leaveCustomer(page)],
    [/\/tour-ankommen$/, (page) => this.arrive(page)],
    [/\/alles-ausgeladen$/, (page) => this.finish(page)],
    [/\/sync-dialog$/, (page) => this.send(page)],
    [/\/container-schon-ausgeladen$/, (page) => this.acceptRefusal(page)],
    [/./, goBack],
  ];

  get isDone(): boolean {
    return !this.tours.length;
  }

  async act(page: Page, inVain: boolean): Promise<void> {
    // There is no hurry as long as he can scan on without.
    if ((this.chance.below(5) === 0 || inVain) && (await this.signIn(page))) return;
    const pathname = await settled(page);
    await this.deeds.find(([address]) => address.test(pathname))![1](page);
  }

  /** False where the app doesn't ask him to. Once it does, nothing is sent before. */
  async signIn(page: Page, name = 'Bitte melde dich neu an'): Promise<boolean> {
    const asked = page.getByRole('button', { name });
    if (!(await asked.isVisible())) return false;
    const before = (await this.browser.addresses()).length;
    await asked.click();
    while ((await this.browser.addresses()).length === before) await page.waitForTimeout(100);
    await this.browser.visit('fahrer');
    await asked.waitFor({ state: 'hidden' });
    return true;
  }

  private get tour(): Tour {
    return this.tours[0];
  }

  private about(command: string): string {
    return `${command} ${this.tour.id}`;
  }

  private expect(commands: string[], act: () => Promise<unknown>): Promise<void> {
    return this.ledger.expect(this.tour, commands, act);
  }

  private async press(page: Page, name: string, ...commands: string[]): Promise<void> {
    await button(page, name).waitFor();
    const click = () => button(page, name).click();
    await (commands.length ? this.expect(commands, click) : click());
  }

  /** Holds a code before the camera until the app has understood it. */
  private async hold(page: Page, code: string, understood: () => Promise<unknown>): Promise<void> {
    await startScanner(page);
    await holdCode(page, code);
    try {
      await understood();
    } catch (error) {
      await holdCode(page, null);
      // Until the scanner has forgotten the code, which would count as the same scan.
      await page.waitForTimeout(5000);
      throw error;
    }
    await holdCode(page, null);
  }

  /** The same for a code that calls for a command. */
  private async holdFor(page: Page, code: string, command: string, done: Locator): Promise<void> {
    // That touch calls for no command.
    await startScanner(page);
    return this.expect([this.about(command)], () =>
      this.hold(page, code, async () => {
        await done.waitFor();
        this.ledger.touch(Date.now());
      }),
    );
  }

  private async chooseTour(page: Page): Promise<unknown> {
    await this.noticeReturnTrip(page);
    const { name, from } = this.tour;
    this.astray = false;
    if (await shownPage(page).getByRole('button', { name }).isVisible()) {
      if (this.chance.below(3) === 0) return this.scanAtHome(page);
      if (await shownPage(page).getByText('Tour fertig!').isVisible()) return this.tours.shift();
      for (const phase of ['Ausladen', 'zur Tour (gestartet)', 'Starten'])
        if (await button(page, phase).isEnabled()) return button(page, phase).click();
      return button(page, 'Einladen').click();
    }
    if (await button(page, 'Rücktour laden').isVisible()) return button(page, 'Rücktour laden').click();
    const works = button(page, `${from.startsWith('L2') ? 'HL' : 'HH'} ${from.split('-')[0]}`);
    if (!(await works.isVisible())) return this.hold(page, placeCode(from), () => works.waitFor());
    if (this.chance.below(3) === 0) await this.sleep(page);
    const { plate } = this.tour;
    const other = this.tours.find((tour) => tour.plate !== plate && tour.from === from);
    this.astray = !!other && this.chance.below(4) === 0;
    const scanned = this.astray ? other!.plate : plate;
    this.ledger.note(`driver: scans ${scanned}`);
    return this.hold(page, vehicleCode(scanned), async () => {
      await page.waitForURL(({ pathname }) => /dialoge|saubere-waesche/.test(pathname));
      this.choices++;
    });
  }

  /** Out of habit, wherever the tour stands: a container counts there only while it is loaded. */
  private async scanAtHome(page: Page): Promise<unknown> {
    const next = this.tour.load.at(-1);
    const isLoading = await button(page, 'Einladen').isEnabled();
    if (!isLoading) {
      const [[number]] = [...this.dirtyLaundry.values()].filter((numbers) => numbers.length);
      return this.hold(page, number, () =>
        page.waitForURL(({ pathname }) => /keine-tour|saubere-waesche/.test(pathname)),
      );
    }
    if (!next?.command || next.answer) return button(page, 'Einladen').click();
    await startScanner(page);
    return this.expect([next.command], () =>
      this.hold(page, next.number, async () => {
        await shownPage(page).locator('app-last-scan-line').getByText(next.number).waitFor();
        this.ledger.touch(Date.now());
        this.tour.load.pop();
      }),
    );
  }

  /** Meanwhile the office may swap the vehicles of the tours that nobody has begun, and the phone doesn't hear of it. */
  private async sleep(page: Page): Promise<void> {
    const { shell } = this.browser;
    await shell.pause();
    const isBegun = this.ledger.deeds.some(({ tour }) => this.tours.some(({ id }) => id === tour.id));
    if (!isBegun) {
      await this.switches.hub('quiet');
      swapVehicles(this.tours);
      this.ledger.note(`office: ${this.tours.map(({ id, plate }) => `${id} goes with ${plate}`).join(', ')}`);
      for (const { id: tour_id, vehicle: fahrzeug_id } of this.tours)
        await this.switches.commandAs(office, 'touren/fahrzeug/zuordnen', { tour_id, fahrzeug_id });
      await this.switches.hub('up');
      // Nobody takes the phone out again before the back end's own records know of it.
      await page.waitForTimeout(2500);
    }
    await shell.resume();
  }

  /** Opens what the driver needs for his work, one by one; false when something had to be done first. */
  private async isReady(page: Page): Promise<boolean> {
    const shown = shownPage(page);
    // One that is left open hides the button that opens it.
    const menu = page.locator('ion-action-sheet').getByRole('button', { name: 'Abbrechen' });
    const overlay = shown.locator('app-tour-overlay');
    const loading = overlay.getByText('wird geladen');
    const underway = overlay.getByText('Tour wurde gestartet');
    const waiting = button(page, 'Nicht gesendete Aufträge anzeigen');
    if (await menu.isVisible()) await menu.click();
    else if (await loading.isVisible()) await loading.waitFor({ state: 'hidden' });
    else if (await underway.isVisible()) await button(page, 'Zur Auswahl').click();
    else if (await overlay.isVisible()) return false;
    else if (this.chance.below(10) === 0 && (await waiting.isVisible())) await waiting.click();
    else if (await lacksPlace(page)) await this.showPlace(page);
    else if (!(await shown.locator('app-manual-entry .open').isVisible()))
      await choose(page, 'Manuelle Eingabe einblenden');
    else if (!(await shown.locator('app-to-scan-list .open').isVisible()))
      await choose(page, 'Container Liste einblenden');
    else return true;
    return false;
  }

  private async showPlace(page: Page): Promise<void> {
    const code = placeCode((await isUnloading(page)) ? this.tour.to : this.tour.from);
    await this.hold(page, code, () => shownPage(page).locator('app-lagerplatz', { hasText: '-' }).waitFor());
  }

  /** Scans a container that the app lists as still to be unloaded; false when there is none. */
  private async unloadListed(page: Page, place: string): Promise<boolean> {
    const listed = shownPage(page).locator('app-to-scan-list button');
    const count = await listed.count();
    if (!count) return false;
    const number = await listed.nth(this.chance.below(count)).innerText();
    await this.expect([`container/${place}/ausladen ${number}`], () => enter(page, number));
    await listed.filter({ hasText: number }).waitFor({ state: 'detached' });
    // Now and then he scans one twice, and is told so. The last one may have ended the tour, which covers the page.
    if (count > 1 && this.chance.below(8) === 0) {
      await enter(page, number);
      await page.waitForURL(/dialoge/);
    }
    return true;
  }

  private async workAtRamp(page: Page): Promise<unknown> {
    if (await shownPage(page).getByText('Tour ausgeladen').isVisible()) {
      this.end();
      return button(page, 'Zur Auswahl').click();
    }
    if (this.astray) return backKey(page);
    await this.noticeReturnTrip(page);
    // An old list has led to the vehicle's tour of yesterday.
    if (!(await shownPage(page).getByText(this.tour.name).first().isVisible())) return backKey(page);
    if (!(await this.isReady(page))) return;
    const unloading = await isUnloading(page);
    if (unloading && (await this.unloadListed(page, room(this.tour.to)))) return;
    const scan = (unloading ? this.tour.stray : this.tour.load).pop();
    if (scan) {
      const { number, answer, command } = scan;
      const type = () => enter(page, number);
      if (command && !answer) return this.expect([command], type);
      await type();
      return answer && this.press(page, answer, ...(command ? [command] : []));
    }
    const empties = await countEmpties(page);
    if (!unloading) {
      this.empties = empties;
      return choose(page, 'Tour fertig eingeladen');
    }
    if (!empties.length) return choose(page, 'Tour fertig ausgeladen');
    const command = `container/${room(this.tour.to)}/ausladen ${empties[0]}`;
    return this.expect([command], () => enter(page, empties[0]));
  }

  private async startTour(page: Page): Promise<void> {
    const headline = (name: string) => shownPage(page).getByRole('heading', { name });
    const started = headline('Fahrzeug ok!');
    if (!(await started.isVisible())) {
      await headline('Cockpit scannen!').waitFor();
      await this.holdFor(page, cockpitCode(this.tour.plate), 'touren/starten', started);
    }
    await this.press(page, 'Weiter');
  }

  /** To the next customer, or to the end of the tour. */
  private async driveOn(page: Page): Promise<void> {
    const toDo = page.locator('ion-icon[name="radio-button-off"]');
    const customers = shownPage(page).locator('app-action-button', { has: toDo });
    const next = (await customers.count())
      ? customers
      : shownPage(page).getByRole('button', { name: /^Bin in/ });
    await next.first().click();
  }

  private async workAtCustomer(page: Page): Promise<unknown> {
    if (!(await this.isReady(page)) || (await this.unloadListed(page, 'kunde'))) return;
    const customer = page.url().split('/').at(-1)!;
    const dirty = this.dirtyLaundry.get(customer)?.pop();
    if (dirty) return this.expect([`container/kunde/einladen ${dirty}`], () => enter(page, dirty));
    const empty = this.empties.pop();
    // One whose loading was refused after he had counted would pass for the customer's laundry.
    if (empty && (await hasEmpty(page, empty)))
      return this.expect([`container/kunde/ausladen ${empty}`], () => enter(page, empty));
    return choose(page, 'Fertig beim Kunden');
  }

  private async leaveCustomer(page: Page): Promise<void> {
    const wheel = page.locator('ion-modal').getByRole('button', { name: 'Abbrechen' });
    if (await wheel.isVisible()) return wheel.click();
    if (this.chance.below(2)) await turnWheel(page, String(1 + this.chance.below(5)));
    const rest = await shownPage(page).locator('.count app-action-button').innerText();
    const subject = `${new URL(page.url()).pathname.split('/').at(-1)}/${rest}`;
    await this.press(
      page,
      'Fertig',
      ...[`lieferungen/kunde/fertig ${subject}`, `abholungen/kunde/fertig ${subject}`],
    );
  }

  private async arrive(page: Page): Promise<void> {
    const { from, to } = this.tour;
    const onward = button(page, 'Ausladen');
    const sync = button(page, 'Abgleich starten');
    if (!(await onward.isVisible())) {
      if (await sync.isVisible()) {
        if (!(await this.signIn(page))) await sync.click();
        // The camera stays off until then.
        return sync.waitFor({ state: 'hidden' });
      }
      if (from !== to && this.chance.below(3) === 0)
        return this.hold(page, placeCode(from), () => page.waitForURL(/falsches-zielwerk/));
      await this.holdFor(page, placeCode(to), 'touren/ankommen', onward);
    }
    await this.press(page, 'Ausladen');
  }

  private async finish(page: Page): Promise<void> {
    await button(page, 'Zurück').waitFor();
    if (!(await button(page, 'Fertig').isVisible())) return this.press(page, 'Zurück');
    if (!this.returnTrip) this.end();
    await this.press(page, 'Fertig');
  }

  /** The page may stay for a moment. */
  private end(): void {
    if (!this.astray) this.tours.shift();
    this.astray = true;
  }

  private get returnTrip(): Tour | undefined {
    return this.tours.slice(1).find(({ plate }) => plate === this.tour.plate);
  }

  /** Only the app knows when it has gone on from the outward trip. */
  private async noticeReturnTrip(page: Page): Promise<void> {
    const { returnTrip } = this;
    if (returnTrip && (await shownPage(page).getByText(returnTrip.name).first().isVisible()))
      this.tours.shift();
  }

  private async acceptRefusal(page: Page): Promise<void> {
    this.ledger.refuse(await shownPage(page).innerText());
    await goBack(page);
  }

  private async send(page: Page): Promise<void> {
    if (await button(page, 'Daten senden').isVisible()) await button(page, 'Daten senden').click();
    await this.press(page, 'Schließen');
  }
}
