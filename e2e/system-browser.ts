import type { Person } from './fixtures';
import type { putRecordingShell } from './recording-shell';

/** The browser that the shell opens over the app. Its cookies stay, whatever becomes of the app's sign-in. */
export class SystemBrowser {
  private cookie = '';

  constructor(readonly shell: Awaited<ReturnType<typeof putRecordingShell>>) {}

  /** What the app has opened in it since its start. */
  async addresses(): Promise<string[]> {
    const calls = await this.shell.calls();
    return calls
      .filter(({ method }) => method === 'Browser.open')
      .map(({ options }) => String(options['url']));
  }

  /** Loads the latest address, where somebody may choose a name. Tells whether that led back into the app. */
  async visit(person?: Person): Promise<boolean> {
    const address = (await this.addresses()).at(-1);
    const answer = await fetch(`${address}${person ? `&person=${person}` : ''}`, {
      redirect: 'manual',
      headers: { cookie: this.cookie },
    });
    this.cookie = answer.headers.get('set-cookie')?.split(';')[0] ?? this.cookie;
    const back = answer.headers.get('location');
    if (back) await this.shell.openAddress(back);
    return !!back;
  }
}
