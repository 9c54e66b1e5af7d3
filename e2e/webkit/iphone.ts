import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
// @ts-expect-error A plain script has no types.
import { findWebKitDriver } from '../../scripts/set-up.mjs';
import { expect } from '../fixtures';

/** How W3C WebDriver names an element within a record. */
const element = 'element-6066-11e4-a52e-4f735466cecf';
type Found = Record<typeof element, string>;

export const canBeDriven = !!findWebKitDriver();

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  await new Promise((closed) => server.close(closed));
  return port;
}

/**
 * The app in the iPhone's engine, driven by W3C WebDriver. What it stores ends with it. It has no camera: numbers are
 * typed.
 */
export class Iphone {
  private constructor(
    private readonly driver: ChildProcess,
    private address: string,
  ) {}

  static async switchOn(): Promise<Iphone> {
    const port = await freePort();
    const [program, ...options] = findWebKitDriver();
    // A process group of its own: all that it has started can be found, and ends with it.
    const driver = spawn(program, [...options, `--port=${port}`], { detached: true, stdio: 'ignore' });
    const phone = new Iphone(driver, `http://127.0.0.1:${port}`);
    await expect
      .poll(() =>
        fetch(`${phone.address}/status`).then(
          ({ ok }) => ok,
          () => false,
        ),
      )
      .toBe(true);
    const { sessionId } = await phone.order<{ sessionId: string }>('session', { capabilities: {} });
    phone.address += `/session/${sessionId}`;
    await phone.order('window/rect', { width: 412, height: 915 });
    return phone;
  }

  async switchOff(): Promise<void> {
    await fetch(this.address, { method: 'DELETE' }).catch(() => undefined);
    process.kill(-this.driver.pid!);
  }

  open(address: string): Promise<unknown> {
    return this.order('url', { url: address });
  }

  /** Runs in the page, and knows only what it is given. */
  run<Given extends unknown[], Answer>(
    script: (...given: Given) => Answer | Promise<Answer>,
    ...args: Given
  ): Promise<Answer> {
    return this.order('execute/sync', { script: `return (${script})(...arguments)`, args });
  }

  /** Waits until the driver can read this. */
  async see(text: string): Promise<void> {
    await expect.poll(() => this.run(() => document.body.innerText)).toContain(text);
  }

  /** Presses the button that says this. */
  async tap(name: string): Promise<void> {
    const button = await this.find((wanted) => {
      const buttons = [...document.querySelectorAll('button, ion-button')];
      const found = buttons.findLast(
        (one) =>
          one.getClientRects().length &&
          !one.matches('.button-disabled, :disabled') &&
          [one.ariaLabel, one.textContent!.trim()].includes(wanted),
      );
      found?.scrollIntoView({ block: 'center' });
      return found;
    }, name);
    const press = [
      { type: 'pointerMove', x: 0, y: 0, origin: button },
      { type: 'pointerDown', button: 0 },
      { type: 'pointerUp', button: 0 },
    ];
    // Pressed faster than by any finger, the next button would count as a glove's second tap.
    const rest = { type: 'pause', duration: 400 };
    await this.order('actions', { actions: [{ type: 'pointer', id: 'finger', actions: [...press, rest] }] });
  }

  /** Types into the field, key by key. */
  async type(field: string, text: string): Promise<void> {
    const found = await this.find((selector) => document.querySelector(selector), field);
    await this.order(`element/${found[element]}/value`, { text });
  }

  /** The engine's process that serves the databases and the network, ended as an iPhone does it in its sleep. */
  endDatabaseProcess(): void {
    execFileSync('pkill', ['-KILL', '-g', `${this.driver.pid}`, 'WebKitNetwork']);
  }

  private async find(search: (text: string) => unknown, text: string): Promise<Found> {
    let found: unknown;
    await expect.poll(async () => (found = await this.run(search, text)), text).toBeTruthy();
    return found as Found;
  }

  private async order<Answer>(name: string, body: object): Promise<Answer> {
    const response = await fetch(`${this.address}/${name}`, { method: 'POST', body: JSON.stringify(body) });
    const { value } = (await response.json()) as { value: Answer & { message?: string } };
    if (!response.ok) throw new Error(`${name}: ${JSON.stringify(value)}`);
    return value;
  }
}
