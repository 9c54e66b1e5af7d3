// Times are ISO 8601 texts in UTC, as they come over the wire.

export interface Tour {
  tour_id: string;
  bezeichnung: string;
  start_standort_id: string;
  ziel_standort_id: string;
  // Employee id (mitarbeiter_id), not the system user id.
  fahrer_id?: string | null;
  /**
   * The tour names its vehicle by plate only, while the command records take a fahrzeug_id. The
   * Fahrzeug record pairs the two.
   */
  fahrzeug_kennzeichen?: string | null;
  abfahrt_zeit_utc?: string | null;
  gestartet_zeitpunkt_utc?: string | null;
  angekommen_zeitpunkt_utc?: string | null;
  gestartet_werk_id?: string | null;
  ist_eingeladen: boolean;
  ist_gestartet: boolean;
  ist_angekommen: boolean;
  ist_ausgeladen: boolean;
  ist_shuttle_tour: boolean;
  ist_auslieferungs_tour: boolean;
  ist_hinfahrt: boolean;
  ist_rueckfahrt: boolean;
  rueckfahrt_id?: string | null;
  /**
   * Container numbers are texts, here and in the scans: as numbers they would lose their leading
   * zeros, '000123' becoming 123.
   */
  leer_container_nummern: string[];
  container_nummern: string[];
  // Container number by system_benutzer_id.
  letzte_scans?: Record<string, string> | null;
  modified_on_utc: string;
}

export interface TourCommands {
  tour_id: string;
  benutzer_kann_fahrzeug_zuordnen: boolean;
  benutzer_kann_fahrer_zuordnen: boolean;
  benutzer_kann_starten: boolean;
  benutzer_kann_ankommen: boolean;
  benutzer_kann_zeit: boolean;
  benutzer_kann_lieferungen_entfernen: boolean;
  benutzer_kann_lieferungen_zuordnen: boolean;
  benutzer_kann_transportliste_erneut_drucken: boolean;
  benutzer_kann_absagen: boolean;
  benutzer_kann_bemerkung: boolean;
  modified_on_utc: string;
}

/**
 * The values are unknown on purpose of the type: each has to be narrowed before use.
 */
export type TourScanInfos = Record<string, unknown>;

/**
 * The field names are not those of Tour: unloading is tour_ist_ausgeladen here and ist_ausgeladen
 * there, while ist_gestartet and ist_angekommen are spelt alike.
 */
export interface TourFahrzeug {
  tour_id: string;
  tour_bezeichnung: string;
  tour_fahrzeug_id?: string | null;
  tour_fahrzeug_kennzeichen?: string | null;
  tour_fahrer_vorname?: string | null;
  tour_ist_rueckfahrt: boolean;
  ist_gestartet: boolean;
  ist_angekommen: boolean;
  tour_ist_ausgeladen: boolean;
}

export interface TourZyklus {
  container_nummer: string;
}

export interface Standort {
  standort_id: string;
  standort_bezeichnung: string;
  werke: StandortWerk[];
}

/**
 * Covers storage places as well as works; ist_lager tells them apart, so a werk_id alone does not
 * say which it is.
 */
export interface StandortWerk {
  werk_id: string;
  werk_bezeichnung: string;
  standort_id: string;
  standort_bezeichnung: string;
  ist_lager: boolean;
}

export interface Fahrzeug {
  kennzeichen: string;
  fahrzeug_id: string;
}

export interface Lagerplatz {
  lagerplatz_id: string;
  lagerplatz_bezeichnung: string;
}

/**
 * Shares kunde_id and kunden_nummer with Kunde, but the other names lack the kunde_ prefix, so one
 * record cannot stand in for the other.
 */
export interface LogistikStammKunde {
  kunde_id: string;
  bezeichnung: string;
  kurz_bezeichnung: string;
  kunden_nummer: string;
  interne_nummer: string;
}

/**
 * Flat lists that are joined by id: a cycle's kunde_id, lieferung_id, abholung_id and
 * lieferadresse_id point into the lists beside it. Those ids can be null, so a join has to cope
 * with finding nothing.
 */
export interface ContainerZyklusScanDataSet {
  abholungen: AbholungInfo[];
  kunden: Kunde[];
  lieferadressen: Lieferadresse[];
  lieferauftraege: Lieferauftrag[];
  lieferungen: LieferungInfo[];
  zyklen: ContainerZyklusScan[];
}

export interface Kunde {
  kunde_id: string;
  kunde_bezeichnung: string;
  kunden_nummer: string;
  kunde_interne_nummer: string;
  kunde_kurz_bezeichnung: string;
  // A label, not an id: the works id is the text after the last "-".
  kunde_standard_bearbeitungs_werk: string;
  kunde_standard_lagerplatz: string;
}

export interface AbholungInfo {
  abholung_id: string;
  abholung_kunde_id: string;
  abholung_ist_kunde_fertig: boolean;
  abholung_abholzeit_utc: string;
}

export interface LieferungInfo {
  lieferung_id: string;
  lieferung_kunde_id: string;
  lieferung_lieferzeit_utc: string;
  lieferung_ist_beim_kunden_angekommen: boolean;
}

export interface Lieferauftrag {
  lieferauftrag_id: string;
  kunde_id: string;
  lieferung_id: string;
  anzahl_leercontainer: number;
  bemerkung: string;
}

export interface Lieferadresse {
  lieferadresse_id: string;
  kunde_id: string;
  /**
   * Comes as either type, so bring both sides to one before comparing: 7 === '7' is false.
   */
  lieferadressen_nummer: number | string;
  lieferadresse_bezeichnung: string;
  lieferadresse_strasse: string;
  lieferadresse_plz: string;
  lieferadresse_ort: string;
  /**
   * The four address fields below stay optional whatever this flag says; the type does not tie
   * them to it.
   */
  hat_anlieferungs_adresse: boolean;
  anlieferungs_adresse_bezeichnung?: string | null;
  anlieferungs_adresse_strasse?: string | null;
  anlieferungs_adresse_plz?: string | null;
  anlieferungs_adresse_ort?: string | null;
}

export interface StatusStamp {
  // An entry can be there and still say "not recorded".
  hat_wert: boolean;
  /**
   * Present even when hat_wert is false, so test hat_wert before reading the time.
   */
  zeitpunkt_utc: string;
}

/**
 * Something not recorded can show in three ways: no entry, a null entry, or an entry with hat_wert
 * false. A check for the key alone would take the last two for recorded.
 */
export type StatusMap = Record<string, StatusStamp | null | undefined>;

/**
 * Describes one cycle of a container, not the container itself: the query by container number
 * answers with a list of these. Use container_zyklus_id where one cycle is meant.
 */
export interface ContainerZyklusScan {
  id: string;
  entity_type: string;
  container_zyklus_id: string;
  container_nummer: string;
  tour_id_liste: string[];
  modified_on_utc: string;
  system_benutzer_id?: string | null;

  /**
   * These five are separate flags; the type does not stop two of them from being true, or all from
   * being false.
   */
  container_ist_saubere_waesche: boolean;
  container_ist_schmutz_waesche: boolean;
  container_ist_leer_container: boolean;
  container_ist_leasing_waesche: boolean;
  container_ist_neue_waesche: boolean;

  kunde_id?: string | null;
  werk_id?: string | null;
  standort_id?: string | null;
  lagerplatz_id?: string | null;
  lieferung_id?: string | null;
  abholung_id?: string | null;
  lieferadresse_id?: string | null;

  ist_lieferschein: boolean;
  lieferschein_nummer?: string | null;
  lieferschein_zeitpunkt_utc?: string | null;
  ist_tour_prio: boolean;

  // Possibly stale in a stored cycle: read these three only from the joined cycles.
  kunde?: Kunde | null;
  lieferung?: LieferungInfo | null;
  abholung?: AbholungInfo | null;

  // Keyed by the id of the tour's start site.
  expediert?: StatusMap | null;
  gewogen?: StatusMap | null;
  // Keyed by site id or customer id, "/" and tour id.
  eingeladen?: StatusMap | null;
  /**
   * For tour T1, an entry made at site HH is found under 'HH/T1' and one made at customer K1 under
   * 'K1/T1'.
   */
  ausgeladen?: StatusMap | null;
  // Keyed by site id, "/" and tour id.
  im_lager_eingeladen?: StatusMap | null;
  im_lager_ausgeladen?: StatusMap | null;
  im_werk_eingeladen?: StatusMap | null;
  im_werk_ausgeladen?: StatusMap | null;
  // Keyed by customer id, "/" and tour id.
  beim_kunden_eingeladen?: StatusMap | null;
  beim_kunden_ausgeladen?: StatusMap | null;
  // Keyed by tour id.
  tour_gestartet?: StatusMap | null;
  tour_angekommen?: StatusMap | null;
}

export type ContainerZyklusKunde = Pick<
  Kunde,
  'kunde_id' | 'kunde_bezeichnung' | 'kunde_kurz_bezeichnung' | 'kunden_nummer' | 'kunde_interne_nummer'
>;

/**
 * `kunde` has to be omitted before it is declared again: the shorter customer lacks fields that
 * Kunde requires, and an interface may not loosen a property it inherits.
 */
export interface ContainerZyklus extends Omit<ContainerZyklusScan, 'kunde'> {
  kunde?: ContainerZyklusKunde | null;
}

/**
 * Carries two ids for one person that must not be mixed up: a tour's fahrer_id is compared with
 * mitarbeiter_id, while its letzte_scans are keyed by system_benutzer_id. The role flags can be
 * missing or null as well as false.
 */
export interface Zugriff {
  system_benutzer_id?: string | null;
  mitarbeiter_id?: string | null;
  standort_id?: string | null;
  mitarbeiter_vorname?: string | null;
  mitarbeiter_nachname?: string | null;
  ist_fahrer?: boolean | null;
  ist_hilfs_fahrer?: boolean | null;
  ist_logistik_mitarbeiter?: boolean | null;
  ist_logistik_leiter?: boolean | null;
  ist_standort_logistik_verwalter?: boolean | null;
  ist_globaler_logistik_verwalter?: boolean | null;
}

// In the command records timestamp_utc is the time of the scan. A command can wait for hours before it is
// sent: renewing the time on sending would falsify the container's history.

export interface ContainerScanRequest {
  kunde_id?: string | null;
  container_nummer?: string | null;
  container_zyklus_id?: string | null;
  fahrzeug_id?: string | null;
  tour_id?: string | null;
  standort_id?: string | null;
  werk_id?: string | null;
  lagerplatz_id?: string | null;
  lieferung_id?: string | null;
  abholung_id?: string | null;
  ist_leercontainer?: boolean | null;
  ist_schmutzcontainer?: boolean | null;
  /**
   * The only required field. One body serves six scan commands that need different ids, so the
   * compiler does not notice when an id is left out.
   */
  timestamp_utc: string;
}

export interface TourStandortRequest {
  tour_id: string;
  werk_id?: string | null;
  standort_id?: string | null;
  timestamp_utc: string;
}

/**
 * Site and works are required here, whereas TourStandortRequest lets both be null.
 */
export interface TourTransportlisteRequest {
  tour_id: string;
  transportliste_drucken: boolean;
  timestamp_utc: string;
  standort_id: string;
  werk_id: string;
}

export interface TourFahrerRequest {
  /**
   * An employee id, as in Tour. It may be null, unlike the fahrzeug_id of the vehicle request
   * below.
   */
  fahrer_id?: string | null;
  tour_id: string;
  timestamp_utc: string;
}

export interface TourFahrzeugRequest {
  fahrzeug_id: string;
  tour_id: string;
  timestamp_utc: string;
}

export interface LieferungTourKundeRequest {
  lieferung_id: string;
  fahrzeug_id?: string | null;
  tour_id: string;
  kunde_id: string;
  rest_container: number;
  timestamp_utc: string;
}

/**
 * Matches LieferungTourKundeRequest field for field except for the leading id, so a change to one
 * usually concerns the other.
 */
export interface AbholungKundeFertigRequest {
  abholung_id: string;
  fahrzeug_id?: string | null;
  tour_id: string;
  kunde_id: string;
  rest_container: number;
  timestamp_utc: string;
}

/**
 * Says nothing about success or failure. The identifier is spelt TraceIdentifier here but
 * trace_identifier in the notifications, and both it and `properties` can be missing.
 */
export interface MessageResponse {
  properties?: { TraceIdentifier?: string; [key: string]: unknown } | null;
}
