import { IntlMessageFormat } from 'intl-messageformat';
import { MessageFormat } from '../../screens/elements/text/texts';
import { lazyModule } from './lazy-module';
import { ausladen } from './saubere-waesche/ausladen';
import { einladen } from './saubere-waesche/einladen';
import { routesOf } from './saubere-waesche/station';
import { unterwegs } from './saubere-waesche/unterwegs';

/** In the order of the driver's day. */
const stations = [einladen, unterwegs, ausladen];

/** All pages share one dictionary: some show texts of another page's folder. */
export default lazyModule(
  stations.flatMap(({ textFolders }) => textFolders.map((folder) => `saubere-waesche/${folder}`)),
  [
    // One page has one address: kept under two, it would stand below itself, each with a place of its own in the list.
    { path: 'einladen-tour', redirectTo: 'tour' },
    { path: 'ausladen-tour', redirectTo: 'tour' },
    ...stations.flatMap(routesOf),
  ],
  { provide: MessageFormat, useValue: IntlMessageFormat },
);
