// The framework's packages ship half compiled; outside its own build they need the compiler at run time.
import '@angular/compiler';

const { benchSelectors } = await import('./selectors');
benchSelectors();
