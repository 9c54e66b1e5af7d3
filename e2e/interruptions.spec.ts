import { choose, chooseTour, enter, headline, tap } from './driver';
import { expect, holdCode, test } from './fixtures';
import { putRecordingShell } from './recording-shell';

test('a question about a scan can still be answered after the phone has slept', async ({
  page,
  openAs,
  switches,
}) => {
  const shell = await putRecordingShell(page);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await holdCode(page, '100001');
  await expect.poll(() => switches.commands()).toHaveLength(1);
  await holdCode(page, null);
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '100001');
  await headline(page, 'Bereits eingeladen!');
  await shell.pause();
  await shell.resume();
  await tap(page, 'Ausladen');
  await expect
    .poll(() => switches.commands())
    .toMatchObject([
      { path: 'container/werk/einladen' },
      { path: 'container/werk/ausladen', body: { container_nummer: '100001' } },
    ]);
});
