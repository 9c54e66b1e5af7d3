// The framework's packages ship half compiled; outside its own build they need the compiler at run time.
import '@angular/compiler';
import { measureBytes } from './bytes';
import { measureCamera } from './camera';
import { report } from './figures';
import { measureLabels } from './labels';
import { measureMemory } from './memory';
import { measureReading } from './reading';
import { measureScans } from './scans';
import { openSites } from './sites';
import { measureStart } from './start';

/**
 * Imported dynamically, so it is evaluated only after the static imports above, the compiler first
 * among them.
 */
const { measureSelectors } = await import('./selectors');

const sites = await openSites();
let missed = 0;
try {
  for (const measure of [
    measureSelectors,
    measureReading,
    measureBytes,
    measureStart,
    measureScans,
    measureCamera,
    measureLabels,
    measureMemory,
  ]) {
    // One measurement runs to its end before the next begins, so they don't compete for the
    // processor. A missed goal is counted and the rest still run; an error ends the run.
    for await (const figure of measure(sites)) if (!report(figure)) missed++;
  }
} finally {
  await sites.close();
}
process.exitCode = missed ? 1 : 0;
