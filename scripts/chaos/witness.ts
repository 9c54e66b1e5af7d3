import type { Page } from '@playwright/test';
import type { Ledger } from './ledger';

/** Notes when a touch reaches the page, and what the page says about commands that have not arrived yet. */
export async function watch(page: Page, ledger: Ledger): Promise<void> {
  await page.exposeBinding('touched', (_, at: number) => ledger.touch(at));
  await page.exposeBinding('onDisk', (_, at: number) => ledger.secure(at));
  await page.exposeBinding('shown', (_, at: number, since: number, missing: number | null) =>
    ledger.statements.push({ at, since, missing: missing ?? Infinity }),
  );
  // The tool that runs these files wraps functions in a helper of its own, which the page lacks.
  await page.addInitScript('globalThis.__name = (named) => named');
  await page.addInitScript(() => {
    const { touched, onDisk, shown } = window as never as Record<string, (...told: unknown[]) => void>;
    // The phone's own clock will be put wrong.
    const { now } = Date;
    const opening = indexedDB.open('witness');
    opening.onupgradeneeded = () => opening.result.createObjectStore('touches');
    // Written after the app's turn, it shows that the app's own record is safe by now.
    const write = (at: number) => {
      const writing = opening.result.transaction('touches', 'readwrite', { durability: 'strict' });
      writing.objectStore('touches').put(0, 0);
      writing.commit();
      writing.oncomplete = () => onDisk(at);
    };
    let fresh = 0;
    const touch = () => {
      const at = now();
      touched(at);
      setTimeout(() => write(at));
      fresh = 2;
    };
    // Before the app's own listeners, in the same turn.
    addEventListener('click', touch, true);
    addEventListener(
      'ionInput',
      (event) => (event as CustomEvent).detail.value?.length === 6 && touch(),
      true,
    );

    // The sync button counts what waits; the command in flight is not among them.
    const missingAtMost = () => {
      const top = [...document.querySelectorAll('.ion-page:not(.ion-page-hidden)')].at(-1);
      if (top?.textContent?.includes('Keine Daten zum Abgleich vorhanden.')) return 0;
      const footer = top?.querySelector('app-scan-footer');
      if (!footer) return null;
      return 1 + Number(footer.querySelector('[name="arrow-up"]')?.parentElement?.textContent ?? 0);
    };
    let last = now();
    let said: number | null | undefined;
    const look = () => {
      const says = missingAtMost();
      // What was touched before the last look has had a whole frame to show.
      if (says !== said || fresh-- > 0) shown(now(), last, says);
      said = says;
      last = now();
      // After the frame: what the driver has seen, not what was about to change.
      requestAnimationFrame(() => setTimeout(look));
    };
    look();
  });
}
