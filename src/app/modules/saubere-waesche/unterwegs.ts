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
import { type Station, page } from './station';

export const unterwegs: Station = {
  textFolders: [
    'dialoge/kunde-info/',
    'dialoge/tour-gestartet/',
    'dialoge/beim-kunden-fertig/',
    'dialoge/keine-abholung-fuer-kunde-in-tour/',
    'dialoge/schmutzwaesche-beim-kunden-wieder-ausladen/',
    'dialoge/container-beim-kunden-wieder-einladen/',
    'dialoge/sonderfahrt-kundenauswahl/',
  ],
  pages: [
    page('beim-kunden/:kunde_id', BeimKundenPageComponent),
    page('dialoge/tour-gestartet', TourGestartetPageComponent),
    page('dialoge/kunde-info/:kunde_id/:lieferadressen_id/:anlieferungs_adresse', KundeInfoPageComponent),
    page(
      'dialoge/container-beim-kunden-schon-ausgeladen/:kunde_id',
      ContainerBeimKundenSchonAusgeladenPageComponent,
    ),
    page(
      'dialoge/container-beim-kunden-schon-eingeladen/:kunde_id',
      ContainerBeimKundenSchonEingeladenPageComponent,
    ),
    page('dialoge/beim-kunden-fertig/:kunde_id', BeimKundenFertigPageComponent),
    page('dialoge/keine-abholung-fuer-kunde-in-tour', KeineAbholungFuerKundeInTourPageComponent),
    page(
      'dialoge/schmutzwaesche-beim-kunden-wieder-ausladen',
      SchmutzwaescheBeimKundenWiederAusladenPageComponent,
    ),
    page('dialoge/container-beim-kunden-wieder-einladen', ContainerBeimKundenWiederEinladenPageComponent),
    page('dialoge/sonderfahrt-kundenauswahl', SonderfahrtKundenauswahlPageComponent),
  ],
};
