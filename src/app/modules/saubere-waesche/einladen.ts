/*
 * Lists the pages and text folders of the loading station as data. routesOf reads the pages and
 * makes one route for each form of address in a row, while the text folders are a list of their
 * own that it does not touch. One component may serve several page names, so a change to
 * KundePageComponent shows under three of them.
 */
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
import type { EinladenPage } from '../../../state/pages';
import type { Station } from './station';

/**
 * The 13 pages give 16 routes, since three rows list two forms each. For einladen-kunde and
 * ausladen-kunde the second form adds :container_nummer; the router does not take an address with
 * four ids for the shorter form, as a route without children has to use up the whole address.
 * kein-lagerplatz-gescannt has to list both its forms, because routesOf falls back to the bare
 * name only where a row has no ids at all. Folders and pages need not share a name: the texts in
 * tour-actions/ belong to no page of that name.
 */
export const einladen: Station<EinladenPage> = {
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
  pages: {
    tour: [TourPageComponent],
    kunde: [KundePageComponent, '/:werk_id/:tour_id/:kunde_id'],
    'einladen-kunde': [
      KundePageComponent,
      '/:werk_id/:tour_id/:kunde_id',
      '/:werk_id/:tour_id/:kunde_id/:container_nummer',
    ],
    'ausladen-kunde': [
      KundePageComponent,
      '/:werk_id/:tour_id/:kunde_id',
      '/:werk_id/:tour_id/:kunde_id/:container_nummer',
    ],
    'dialoge/container-schon-eingeladen': [ContainerSchonEingeladenPageComponent],
    'dialoge/alles-eingeladen': [AllesEingeladenPageComponent],
    'dialoge/tour-starten': [TourStartenPageComponent],
    'dialoge/falsches-fahrzeug': [FalschesFahrzeugPageComponent, '/:fahrzeug_id/:kennzeichen'],
    'dialoge/container-von-anderem-kunden': [ContainerVonAnderemKundenPageComponent],
    'dialoge/container-muss-erst-gewogen-werden': [ContainerMussErstGewogenWerdenPageComponent],
    'dialoge/einladen-unbekannter-container': [EinladenUnbekannterContainerPageComponent],
    'dialoge/kein-lagerplatz-gescannt': [KeinLagerplatzGescanntPageComponent, '', '/:next_action'],
    'dialoge/command-daten-nicht-valide': [CommandDatenNichtValidePageComponent],
  },
};
