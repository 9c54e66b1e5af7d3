// The framework's packages ship half compiled; outside its own build they need the compiler at run time.
import '@angular/compiler';
import { measureBytes } from './bytes';
import { report } from './figures';
import { measureScans } from './scans';
import { openSites } from './sites';
import { measureStart } from './start';

const { benchSelectors } = await import('./selectors');
benchSelectors();

const sites = await openSites();
try {
  const figures = [...(await measureBytes(sites)), await measureStart(sites), ...(await measureScans(sites))];
  process.exitCode = report(figures) ? 0 : 1;
} finally {
  await sites.close();
}
