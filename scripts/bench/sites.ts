import { type Browser, type Page, chromium } from '@playwright/test';
import { fileURLToPath } from 'node:url';
import { Switches, installCamera, placeCode, storeSignIn, stored } from '../../e2e/fixtures';
import { store, waiting } from '../../e2e/phone';
import { listen, shut } from '../../simulator/http';
import { builtFiles } from '../../simulator/pages/app';
import { type Simulator, startSimulator } from '../../simulator/simulator';
import type { ContainerZyklusScanDataSet } from '../../src/contract/records';
import type { EntitiesState } from '../../src/state/entities';
import { enlarged } from './large-tour';

export interface Sites {
  simulator: Simulator;
  bareUrl: string;
  browser: Browser;
  close(): Promise<void>;
}

export const buildFolder = fileURLToPath(new URL('../../dist/browser/', import.meta.url));
const bareFolder = fileURLToPath(new URL('../../dist-bench/browser', import.meta.url));

/** The built app with its simulator, and the bare page, served alike. */
export async function openSites(): Promise<Sites> {
  const simulator = await startSimulator({ port: 0 });
  const files = builtFiles(bareFolder);
  const { server, url: bareUrl } = await listen((request, response) => files(request, response), 0);
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] });
  const close = async () => {
    await browser.close();
    await Promise.all([simulator.close(), shut(server)]);
  };
  return { simulator, bareUrl, browser, close };
}

export async function openTab({ browser }: Sites): Promise<Page> {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, locale: 'de-DE' });
  // The tool that runs these files wraps functions in a helper of its own, which the page lacks.
  await context.addInitScript('globalThis.__name = (named) => named');
  return context.newPage();
}

/** A moment that a script in the page notes under this name, in milliseconds since the start of the page. */
export async function moment(page: Page, name: string): Promise<number> {
  const noted = await page.waitForFunction((key) => (window as never as Record<string, number>)[key], name);
  return noted.jsonValue();
}

/** A signed-in driver's phone. */
export async function driversTab(sites: Sites): Promise<Page> {
  const page = await openTab(sites);
  await installCamera(page);
  await storeSignIn(page, sites.simulator, 'fahrer');
  return page;
}

/** A phone in the middle of loading a tour. No command gets through, and once the line is cut nothing does. */
export class LoadingPhone {
  private readonly switches: Switches;

  private constructor(
    readonly page: Page,
    private readonly simulator: Simulator,
  ) {
    this.switches = new Switches(simulator.serverUrl);
  }

  static async open(sites: Sites, containers: number, commands: number): Promise<LoadingPhone> {
    const phone = new LoadingPhone(await driversTab(sites), sites.simulator);
    await phone.mendLine();
    await phone.fill(containers, commands);
    return phone;
  }

  async goTo(path: string): Promise<void> {
    await this.page.goto(this.simulator.appUrl + path);
  }

  async cutLine(): Promise<void> {
    await this.switches.disturb({ path: '/vexo/', cut: 'before' });
  }

  /** A back end that has nothing to object, whatever the container. */
  async acceptCommands(): Promise<void> {
    await this.switches.calm();
    await this.switches.disturb({ path: '/command/', answer: { properties: { TraceIdentifier: 'bench' } } });
  }

  private async mendLine(): Promise<void> {
    await this.switches.calm();
    await this.switches.disturb({ path: '/command/', cut: 'before' });
  }

  /** The app itself stores the tour, so that it lies there as on a phone. */
  private async fill(containers: number, commands: number): Promise<void> {
    const { page } = this;
    await page.route('**/touren/T100/dataset*', async (route) => {
      const response = await route.fetch().catch(() => null);
      if (!response) return route.abort();
      const dataSet = (await response.json()) as ContainerZyklusScanDataSet;
      await route.fulfill({ response, json: enlarged(dataSet, containers) });
    });
    const daten = {
      werk: { werkId: 'W10', standortId: 'HH' },
      lagerplatz: JSON.parse(JSON.parse(placeCode('W10-A1')).data),
      tourFahrzeug: { tour_id: 'T100', tour_fahrzeug_id: 'F101', tour_fahrzeug_kennzeichen: 'HH-WX 101' },
    };
    await page.evaluate((text) => localStorage.setItem('daten', text), JSON.stringify(daten));
    await this.goTo('/saubere-waesche/tour');
    const isStored = async () => {
      const { tour, zyklen } = await stored<Partial<EntitiesState>>(page, 'api');
      return tour?.entity && zyklen?.ids.length === containers;
    };
    while (!(await isStored())) await page.waitForTimeout(100);
    await this.goTo('/assets/config/app.json');
    const commandQueue = Array.from({ length: commands }, (_, number) => {
      const containerScanRequest = { container_nummer: `${300000 + number}`, tour_id: 'T100' };
      return waiting('PostContainerImWerkEinladen', { containerScanRequest }, number);
    });
    await store(page, { commandQueue });
  }
}
