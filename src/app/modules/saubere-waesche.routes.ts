import type { Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { provideScreenModule } from '../screen-module';
import { ausladen } from './saubere-waesche/ausladen';
import { einladen } from './saubere-waesche/einladen';
import { unterwegs } from './saubere-waesche/unterwegs';

/** In the order of the driver's day. */
const stations = [einladen, unterwegs, ausladen];

/** All pages share one dictionary: some show texts of another page's folder. */
const textFolders = stations.flatMap((station) => station.textFolders);

export default [
  {
    path: '',
    providers: [
      provideIcons(),
      provideScreenModule(...textFolders.map((folder) => `saubere-waesche/${folder}`)),
    ],
    children: stations.flatMap((station) => station.pages),
  },
] satisfies Routes;
