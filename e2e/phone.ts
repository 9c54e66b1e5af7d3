import { type Page, chromium } from '@playwright/test';
import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Simulator } from '../simulator/simulator';
import { storeSignIn, tapLikeDriver } from './fixtures';

/** A browser of its own, which can be switched off like a phone: at once, and with nothing written any more. */
export class Phone {
  private readonly profile = mkdtempSync(join(tmpdir(), 'phone-'));
  private browser?: ChildProcess;
  private gone?: Promise<void>;
  page!: Page;

  constructor(private readonly simulator: Simulator) {}

  /** As the driver's phone, whose sign-in is hours old and safe on disk; this one would forget it each time. */
  async switchOn(signedIn = true): Promise<void> {
    const options = ['--headless=new', '--no-first-run', '--remote-debugging-port=0'];
    // Chromium refuses root without it; everybody else keeps the sandbox.
    if (process.getuid?.() === 0) options.push('--no-sandbox');
    const program = process.env['CHROMIUM'] ?? 'chromium';
    const browser = spawn(program, [...options, `--user-data-dir=${this.profile}`, 'about:blank']);
    this.browser = browser;
    const address = await new Promise<string>((resolve, reject) => {
      let said = '';
      browser.on('exit', () => reject(new Error(`The browser has not started: ${said}`)));
      browser.stderr.on('data', (text) => {
        said += text;
        const found = /ws:\/\/\S+/.exec(said);
        if (found) resolve(found[0]);
      });
    });
    const connection = await chromium.connectOverCDP(address);
    this.gone = new Promise((resolve) => connection.on('disconnected', () => resolve()));
    this.page = connection.contexts()[0].pages()[0];
    await this.page.setViewportSize({ width: 412, height: 915 });
    await tapLikeDriver(this.page);
    if (signedIn) await storeSignIn(this.page, this.simulator, 'fahrer');
  }

  async switchOff(): Promise<void> {
    this.browser?.kill('SIGKILL');
    await this.gone;
  }

  async throwAway(): Promise<void> {
    await this.switchOff();
    // The browser's helpers live a little longer and may still write.
    await rm(this.profile, { recursive: true, force: true, maxRetries: 10 });
  }
}

/** A command as an earlier run has stored it: scanned, not sent yet. */
export function waiting(name: string, body: object, number: number) {
  const type = `[LogistikCommandModul] ${name} laden`;
  const date = new Date(Date.UTC(2026, 0, 5, 5, number)).toISOString();
  const bookkeeping = { firstRequest: date, lastRequest: date, failedRequests: 0, useCache: true };
  const fenroManager = { traceId: `trace-${number}`, ...bookkeeping };
  const action = { ...body, optPayload: null, fenroManager, type };
  return { key: type, method: 1, type: 0, action, error: null, date };
}

/** Leaves commands in the phone's storage; `page` stands on the app's origin. */
export async function store(page: Page, lists: object): Promise<void> {
  await page.evaluate((text) => localStorage.setItem('fenroManager', text), JSON.stringify(lists));
}
