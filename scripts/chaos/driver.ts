import type { Page } from '@playwright/test';
import { choose, enter } from '../../e2e/driver';
import {
  chooseAtProvider,
  cockpitCode,
  holdCode,
  placeCode,
  shownPage,
  vehicleCode,
} from '../../e2e/fixtures';
import type { Chance } from './chance';
import type { Ledger } from './ledger';

/** A number to type, the answer to the question that follows, and the command that all this calls for. */
export interface Scan {
  number: string;
  answer?: string;
  command?: string;
}

export interface Tour {
  id: string;
  vehicle: string;
  scans: Scan[];
}

/** For what may be gone by the time that the finger comes down. */
const glance = { timeout: 1000 };

const button = (page: Page, name: string) => shownPage(page).getByRole('button', { name, exact: true });

/** Knows what is still to be done today, whatever happens to his phone. */
export class Driver {
  constructor(
    private readonly tours: Tour[],
    private readonly chance: Chance,
    private readonly ledger: Ledger,
  ) {}

  /** What he does on each page. */
  private readonly deeds: readonly [address: RegExp, deed: (page: Page) => Promise<unknown>][] = [
    [/^\/authorize$/, (page) => chooseAtProvider(page, 'fahrer')],
    [/^\/$/, (page) => page.waitForURL(/home|authorize/)],
    [/^\/home$/, (page) => this.chooseTour(page)],
    [/\/fahrzeug$/, (page) => shownPage(page).getByRole('button', { name: this.tours[0].vehicle }).click()],
    [/\/(einladen-)?tour$/, (page) => this.load(page)],
    [/\/alles-eingeladen$/, (page) => this.press(page, 'Losfahren...', this.about('touren/einladenfertig'))],
    [/\/tour-starten$/, (page) => this.startTour(page)],
    [/\/sync-dialog$/, (page) => this.send(page)],
    [
      /./,
      (page) =>
        shownPage(page)
          .getByRole('button', { name: /^(Zurück|OK)/ })
          .click(),
    ],
  ];

  get isDone(): boolean {
    return !this.tours.length;
  }

  async act(page: Page): Promise<void> {
    const { pathname } = new URL(page.url());
    await this.deeds.find(([address]) => address.test(pathname))![1](page);
  }

  private about(command: string): string {
    return `${command} ${this.tours[0].id}`;
  }

  private async press(page: Page, name: string, command?: string): Promise<void> {
    await button(page, name).waitFor();
    const click = () => button(page, name).click();
    await (command ? this.ledger.expect(command, click) : click());
  }

  private async chooseTour(page: Page): Promise<unknown> {
    const [{ vehicle }] = this.tours;
    if (await shownPage(page).getByRole('button', { name: vehicle }).isVisible()) {
      if (await button(page, 'zur Tour (gestartet)').isEnabled()) return this.tours.shift();
      return button(page, 'Einladen').click();
    }
    if (await button(page, 'Scanner starten').isVisible())
      await button(page, 'Scanner starten').click(glance);
    const works = button(page, 'HH W10');
    const isAtRamp = await works.isVisible();
    await holdCode(page, isAtRamp ? vehicleCode(vehicle) : placeCode('W10-A1'));
    try {
      await (isAtRamp ? page.waitForURL(/dialoge|saubere-waesche/) : works.waitFor());
    } catch (error) {
      await holdCode(page, null);
      // Until the scanner has forgotten the code, which would count as the same scan.
      await page.waitForTimeout(5000);
      throw error;
    }
    return holdCode(page, null);
  }

  private async load(page: Page): Promise<void> {
    const shown = shownPage(page);
    // One that is left open hides the button that opens it.
    const menu = page.locator('ion-action-sheet').getByRole('button', { name: 'Abbrechen' });
    if (await menu.isVisible()) return menu.click(glance);
    const overlay = shown.locator('app-tour-overlay button').first();
    if (await overlay.isVisible()) return overlay.click(glance);
    const waiting = button(page, 'Nicht gesendete Aufträge anzeigen');
    if (this.chance.below(10) === 0 && (await waiting.isVisible())) return waiting.click(glance);
    const field = shown.locator('app-manual-entry .open');
    if (!(await field.isVisible())) {
      await choose(page, 'Manuelle Eingabe einblenden');
      await field.waitFor();
    }

    const scan = this.tours[0].scans.pop();
    if (!scan) return choose(page, 'Tour fertig eingeladen');
    const { number, answer, command } = scan;
    const type = () => enter(page, number);
    if (command && !answer) return this.ledger.expect(command, type);
    await type();
    if (answer) await this.press(page, answer, command);
  }

  private async startTour(page: Page): Promise<void> {
    const headline = (name: string) => shownPage(page).getByRole('heading', { name });
    const started = headline('Fahrzeug ok!');
    if (!(await started.isVisible())) {
      await headline('Cockpit scannen!').waitFor();
      await this.ledger.expect(this.about('touren/starten'), async () => {
        await holdCode(page, cockpitCode(this.tours[0].vehicle));
        await started.waitFor();
        this.ledger.touch(Date.now());
      });
      await holdCode(page, null);
    }
    await this.press(page, 'Weiter');
    this.tours.shift();
  }

  private async send(page: Page): Promise<void> {
    if (await button(page, 'Daten senden').isVisible()) await button(page, 'Daten senden').click(glance);
    await this.press(page, 'Schließen');
  }
}
