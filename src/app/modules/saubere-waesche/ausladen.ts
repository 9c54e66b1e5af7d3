/*
 * Describes the unloading part of the driver's day as plain data: the pages that can be opened and
 * the folders their texts come from. There is no logic here; routesOf in station.ts turns each row
 * into a route with AuthGuard and the loading of rights. The components are imported directly, so
 * they load together with whatever imports this object.
 */
import { AllesAusgeladenPageComponent } from '../../../screens/ausladen/alles-ausgeladen/alles-ausgeladen-page.component';
import { ContainerNichtInTourPageComponent } from '../../../screens/ausladen/container-nicht-in-tour/container-nicht-in-tour-page.component';
import { ContainerSchonAusgeladenPageComponent } from '../../../screens/ausladen/container-schon-ausgeladen/container-schon-ausgeladen-page.component';
import { FalschesZielwerkPageComponent } from '../../../screens/ausladen/falsches-zielwerk/falsches-zielwerk-page.component';
import { NochNichtAlleContainerAusgeladenPageComponent } from '../../../screens/ausladen/noch-nicht-alle-container-ausgeladen/noch-nicht-alle-container-ausgeladen-page.component';
import { RuecktourKonnteNichtGeladenWerdenPageComponent } from '../../../screens/ausladen/ruecktour-konnte-nicht-geladen-werden/ruecktour-konnte-nicht-geladen-werden-page.component';
import { TourAnkommenPageComponent } from '../../../screens/ausladen/tour-ankommen/tour-ankommen-page.component';
import type { AusladenPage } from '../../../state/pages';
import type { Station } from './station';

/**
 * Folder names end in a slash and page names do not, because routesOf appends the ids and these
 * bring their own slash. A row with ids gets no bare address: falsches-zielwerk yields just
 * dialoge/falsches-zielwerk/:standort_id/:werk_id, so a link has to give both ids.
 */
export const ausladen: Station<AusladenPage> = {
  textFolders: [
    'dialoge/tour-ankommen/',
    'dialoge/falsches-zielwerk/',
    'dialoge/container-schon-ausgeladen/',
    'dialoge/container-nicht-in-tour/',
    'dialoge/noch-nicht-alle-container-ausgeladen/',
    'dialoge/alles-ausgeladen/',
    'dialoge/ruecktour-konnte-nicht-geladen-werden/',
  ],
  pages: {
    'dialoge/tour-ankommen': [TourAnkommenPageComponent],
    'dialoge/falsches-zielwerk': [FalschesZielwerkPageComponent, '/:standort_id/:werk_id'],
    'dialoge/container-schon-ausgeladen': [ContainerSchonAusgeladenPageComponent],
    'dialoge/container-nicht-in-tour': [ContainerNichtInTourPageComponent],
    'dialoge/noch-nicht-alle-container-ausgeladen': [NochNichtAlleContainerAusgeladenPageComponent],
    'dialoge/alles-ausgeladen': [AllesAusgeladenPageComponent],
    'dialoge/ruecktour-konnte-nicht-geladen-werden': [RuecktourKonnteNichtGeladenWerdenPageComponent],
  },
};
