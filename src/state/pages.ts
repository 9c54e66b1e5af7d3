/**
 * Every page by its name in the address; the ids behind a name are not part of it. The route tables have a row for each of
 * these names and no other: a page renamed on one side alone doesn't compile. The driver would be sent home without a word.
 */
export type HomeDialog = 'standort' | 'fahrzeug' | 'keine-tour' | 'falsches-startwerk';

type EinladenDialog =
  | 'alles-eingeladen'
  | 'command-daten-nicht-valide'
  | 'container-muss-erst-gewogen-werden'
  | 'container-schon-eingeladen'
  | 'container-von-anderem-kunden'
  | 'einladen-unbekannter-container'
  | 'falsches-fahrzeug'
  | 'kein-lagerplatz-gescannt'
  | 'tour-starten';

type UnterwegsDialog =
  | 'beim-kunden-fertig'
  | 'container-beim-kunden-schon-ausgeladen'
  | 'container-beim-kunden-schon-eingeladen'
  | 'container-beim-kunden-wieder-einladen'
  | 'keine-abholung-fuer-kunde-in-tour'
  | 'kunde-info'
  | 'schmutzwaesche-beim-kunden-wieder-ausladen'
  | 'sonderfahrt-kundenauswahl'
  | 'tour-gestartet';

type AusladenDialog =
  | 'alles-ausgeladen'
  | 'container-nicht-in-tour'
  | 'container-schon-ausgeladen'
  | 'falsches-zielwerk'
  | 'noch-nicht-alle-container-ausgeladen'
  | 'ruecktour-konnte-nicht-geladen-werden'
  | 'tour-ankommen';

/** A dialog of a tour. */
export type Dialog = EinladenDialog | UnterwegsDialog | AusladenDialog;

/** Below "saubere-waesche", by station. */
export type EinladenPage =
  'tour' | 'kunde' | 'einladen-kunde' | 'ausladen-kunde' | `dialoge/${EinladenDialog}`;
export type UnterwegsPage = 'beim-kunden' | `dialoge/${UnterwegsDialog}`;
export type AusladenPage = `dialoge/${AusladenDialog}`;

export type SyncPage = 'sync-dialog' | 'sync-admin-dialog';

export type Page =
  | 'home'
  | `home/dialoge/${HomeDialog}`
  | `saubere-waesche/${EinladenPage | UnterwegsPage | AusladenPage}`
  | `fenro-manager/${SyncPage}`
  | 'dialoge/keine-benutzerrechte'
  | 'anmelden'
  | 'admin'
  | 'container-info'
  | 'playground';
