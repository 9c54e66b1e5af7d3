/*
 * Holds the pages and text folders for the time between loading and unloading, when the driver is
 * with customers. It is data for routesOf, which joins page name and ids to a path and puts the
 * sign-in check and the loading of rights in front of each page. The type Station<UnterwegsPage>
 * ties the keys to the page names in the state, so a name without a row does not compile.
 */
import { BeimKundenPageComponent } from '../../../screens/unterwegs/beim-kunden/beim-kunden-page.component';
import { BeimKundenFertigPageComponent } from '../../../screens/unterwegs/beim-kunden-fertig/beim-kunden-fertig-page.component';
import { ContainerBeimKundenSchonAusgeladenPageComponent } from '../../../screens/unterwegs/container-beim-kunden-schon-ausgeladen/container-beim-kunden-schon-ausgeladen-page.component';
import { ContainerBeimKundenSchonEingeladenPageComponent } from '../../../screens/unterwegs/container-beim-kunden-schon-eingeladen/container-beim-kunden-schon-eingeladen-page.component';
import { ContainerBeimKundenWiederEinladenPageComponent } from '../../../screens/unterwegs/container-beim-kunden-wieder-einladen/container-beim-kunden-wieder-einladen-page.component';
import { KeineAbholungFuerKundeInTourPageComponent } from '../../../screens/unterwegs/keine-abholung-fuer-kunde-in-tour/keine-abholung-fuer-kunde-in-tour-page.component';
import { KundeInfoPageComponent } from '../../../screens/unterwegs/kunde-info/kunde-info-page.component';
import { SchmutzwaescheBeimKundenWiederAusladenPageComponent } from '../../../screens/unterwegs/schmutzwaesche-beim-kunden-wieder-ausladen/schmutzwaesche-beim-kunden-wieder-ausladen-page.component';
import { SonderfahrtKundenauswahlPageComponent } from '../../../screens/unterwegs/sonderfahrt-kundenauswahl/sonderfahrt-kundenauswahl-page.component';
import { TourGestartetPageComponent } from '../../../screens/unterwegs/tour-gestartet/tour-gestartet-page.component';
import type { UnterwegsPage } from '../../../state/pages';
import type { Station } from './station';

/**
 * Each of the ten pages has one route. Five of them carry ids in the address, so the page can be
 * opened again from the address alone after a reload, and a link that leaves an id out matches no
 * route of that row. An id fills exactly one segment: in kunde-info a slash inside
 * anlieferungs_adresse has to be encoded, or the address has one segment too many. A new page
 * needs its row here, and its folder in textFolders if it brings texts of its own.
 */
export const unterwegs: Station<UnterwegsPage> = {
  textFolders: [
    'dialoge/kunde-info/',
    'dialoge/tour-gestartet/',
    'dialoge/beim-kunden-fertig/',
    'dialoge/keine-abholung-fuer-kunde-in-tour/',
    'dialoge/schmutzwaesche-beim-kunden-wieder-ausladen/',
    'dialoge/container-beim-kunden-wieder-einladen/',
    'dialoge/sonderfahrt-kundenauswahl/',
  ],
  pages: {
    'beim-kunden': [BeimKundenPageComponent, '/:kunde_id'],
    'dialoge/tour-gestartet': [TourGestartetPageComponent],
    'dialoge/kunde-info': [KundeInfoPageComponent, '/:kunde_id/:lieferadressen_id/:anlieferungs_adresse'],
    'dialoge/container-beim-kunden-schon-ausgeladen': [
      ContainerBeimKundenSchonAusgeladenPageComponent,
      '/:kunde_id',
    ],
    'dialoge/container-beim-kunden-schon-eingeladen': [
      ContainerBeimKundenSchonEingeladenPageComponent,
      '/:kunde_id',
    ],
    'dialoge/beim-kunden-fertig': [BeimKundenFertigPageComponent, '/:kunde_id'],
    'dialoge/keine-abholung-fuer-kunde-in-tour': [KeineAbholungFuerKundeInTourPageComponent],
    'dialoge/schmutzwaesche-beim-kunden-wieder-ausladen': [
      SchmutzwaescheBeimKundenWiederAusladenPageComponent,
    ],
    'dialoge/container-beim-kunden-wieder-einladen': [ContainerBeimKundenWiederEinladenPageComponent],
    'dialoge/sonderfahrt-kundenauswahl': [SonderfahrtKundenauswahlPageComponent],
  },
};
