import { lazyModule } from './lazy-module';
import { ausladen } from './saubere-waesche/ausladen';
import { einladen } from './saubere-waesche/einladen';
import { unterwegs } from './saubere-waesche/unterwegs';

/** In the order of the driver's day. */
const stations = [einladen, unterwegs, ausladen];

/** All pages share one dictionary: some show texts of another page's folder. */
export default lazyModule(
  stations.flatMap(({ textFolders }) => textFolders.map((folder) => `saubere-waesche/${folder}`)),
  stations.flatMap(({ pages }) => pages),
);
