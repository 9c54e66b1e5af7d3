import { AllesEingeladenPageComponent } from '../../../screens/einladen/alles-eingeladen/alles-eingeladen-page.component';
import { CommandDatenNichtValidePageComponent } from '../../../screens/einladen/command-daten-nicht-valide/command-daten-nicht-valide-page.component';
import { ContainerMussErstGewogenWerdenPageComponent } from '../../../screens/einladen/container-muss-erst-gewogen-werden/container-muss-erst-gewogen-werden-page.component';
import { ContainerSchonEingeladenPageComponent } from '../../../screens/einladen/container-schon-eingeladen/container-schon-eingeladen-page.component';
import { ContainerVonAnderemKundenPageComponent } from '../../../screens/einladen/container-von-anderem-kunden/container-von-anderem-kunden-page.component';
import { EinladenUnbekannterContainerPageComponent } from '../../../screens/einladen/einladen-unbekannter-container/einladen-unbekannter-container-page.component';
import { FalschesFahrzeugPageComponent } from '../../../screens/einladen/falsches-fahrzeug/falsches-fahrzeug-page.component';
import { KeinLagerplatzGescanntPageComponent } from '../../../screens/einladen/kein-lagerplatz-gescannt/kein-lagerplatz-gescannt-page.component';
import { KundePageComponent } from '../../../screens/einladen/kunde/kunde-page.component';
import { TourStartenPageComponent } from '../../../screens/einladen/tour-starten/tour-starten-page.component';
import { TourPageComponent } from '../../../screens/einladen/tour/tour-page.component';
import { type Station, page } from './station';

export const einladen: Station = {
  textFolders: [
    'einladen-kunde/',
    'einladen-tour/',
    'dialoge/alles-eingeladen/',
    'dialoge/container-schon-eingeladen/',
    'dialoge/falsches-fahrzeug/',
    'dialoge/tour-starten/',
    'dialoge/container-von-anderem-kunden/',
    'dialoge/container-muss-erst-gewogen-werden/',
    'dialoge/einladen-unbekannter-container/',
    'dialoge/kein-lagerplatz-gescannt/',
    'dialoge/command-daten-nicht-valide/',
    'tour-actions/',
  ],
  pages: [
    page('tour', TourPageComponent),
    // One page has one address: kept under two, it would stand below itself, each with a place of its own in the list.
    { path: 'einladen-tour', redirectTo: 'tour' },
    { path: 'ausladen-tour', redirectTo: 'tour' },
    page('kunde/:werk_id/:tour_id/:kunde_id', KundePageComponent),
    page('einladen-kunde/:werk_id/:tour_id/:kunde_id', KundePageComponent),
    page('einladen-kunde/:werk_id/:tour_id/:kunde_id/:container_nummer', KundePageComponent),
    page('ausladen-kunde/:werk_id/:tour_id/:kunde_id', KundePageComponent),
    page('ausladen-kunde/:werk_id/:tour_id/:kunde_id/:container_nummer', KundePageComponent),
    page('dialoge/container-schon-eingeladen', ContainerSchonEingeladenPageComponent),
    page('dialoge/alles-eingeladen', AllesEingeladenPageComponent),
    page('dialoge/tour-starten', TourStartenPageComponent),
    page('dialoge/falsches-fahrzeug/:fahrzeug_id/:kennzeichen', FalschesFahrzeugPageComponent),
    page('dialoge/container-von-anderem-kunden', ContainerVonAnderemKundenPageComponent),
    page('dialoge/container-muss-erst-gewogen-werden', ContainerMussErstGewogenWerdenPageComponent),
    page('dialoge/einladen-unbekannter-container', EinladenUnbekannterContainerPageComponent),
    page('dialoge/kein-lagerplatz-gescannt', KeinLagerplatzGescanntPageComponent),
    page('dialoge/kein-lagerplatz-gescannt/:next_action', KeinLagerplatzGescanntPageComponent),
    page('dialoge/command-daten-nicht-valide', CommandDatenNichtValidePageComponent),
  ],
};
