/**
 * Gives names to the codes and event names that arrive in the back end's notifications, and shapes
 * to their contents. A message is nested JSON: the envelope's content is text that has to be
 * parsed, and a read model notification inside it carries the changed record as text once more.
 * The entity type code tells which record that is, while the reason is the event name to look up
 * in the event lists. These are constants and compile-time types, so parsed content is not checked
 * here.
 */
export const NotificationTypes = {
  COMMAND_FAILED_NOTIFICATION: 'COMMAND.FAILED',
  COMMAND_SUCCEEDED_NOTIFICATION: 'COMMAND.SUCCEEDED',
  READ_MODEL_UPDATED_NOTIFICATION: 'READMODEL.UPDATED',
} as const;

/**
 * Kept apart from NotificationTypes: code that runs through the values of that object does not
 * meet this one.
 */
export const BenutzerserviceZugriffNotificationTypes = {
  ZUGRIFF_UPDATE_NOTIFICATION: 'ZUGRIFF.UPDATED',
} as const;

/**
 * The codes are shortened unevenly, as in 'VEXO.TOUR.TRANSP.DRUCK.ST', so they cannot be built
 * from the keys.
 */
export const LogistikEntityTypes = {
  ABHOLUNG: 'VEXO.ABHOLUNG',
  ABHOLUNG_CONTAINER_STATUS: 'VEXO.ABH.CONT.STATUS',
  CONTAINER_STATUS_BEIM_KUNDEN: 'VEXO.KUNDE.CONT.STATUS',
  CONTAINER_ZYKLUS_SCAN: 'VEXO.CONT.ZYKL.SCAN',
  LIEFERAUFTRAG: 'VEXO.LIEFERAUFTRAG',
  LIEFERUNG: 'VEXO.LIEFERUNG',
  LIEFERUNG_CONTAINER_STATUS: 'VEXO.LIEF.CONT.STATUS',
  STANDORT_LEERCONTAINER_STATUS: 'VEXO.STANDORT.LEERCONT.STATUS',
  TOUR: 'VEXO.TOUR',
  TOUR_KOPF: 'VEXO.TOUR.KOPF',
  TRANSPORTLISTE_DRUCK_STATUS: 'VEXO.TOUR.TRANSP.DRUCK.ST',
  WAESCHE_CONTAINER: 'VEXO.WAESCHECONTAINER',
} as const;

/**
 * Compare whole codes, not beginnings: 'VEXO.LOG.KUNDE' also opens 'VEXO.LOG.KUNDE.LTAZ'.
 */
export const LogistikStammEntityTypes = {
  FAHRZEUG: 'VEXO.LOG.FAHRZ',
  FAHRZEUG_EIGENSCHAFTEN: 'VEXO.LOG.FAHRZ.EIGEN',
  FAHRZEUG_FUEHRERSCHEIN_KLASSEN: 'VEXO.LOG.FAHRZ.FKLASSEN',
  KUNDE: 'VEXO.LOG.KUNDE',
  KUNDE_ANLIEFERUNGS_ADRESSE: 'VEXO.LOG.KUNDE.ANLIEF',
  KUNDE_ANSPRECHPARTNER: 'VEXO.LOG.KUNDE.ANSPRECHP',
  KUNDE_AUSRUESTUNGEN: 'VEXO.LOG.KUNDE.AUSRUESTUNGEN',
  KUNDE_EIGENSCHAFTEN: 'VEXO.LOG.KUNDE.EIG',
  KUNDE_LIEFERADRESSE: 'VEXO.LOG.KUNDE.LIEFADR',
  KUNDE_LTAZ: 'VEXO.LOG.KUNDE.LTAZ',
  LOGISTIK_MITARBEITER: 'VEXO.LOG.MA',
  LOGISTIK_MITARBEITER_GLOBALE_ROLLEN: 'VEXO.LOG.MA.GLOB.ROLLEN',
  LOGISTIK_MITARBEITER_ROLLEN: 'VEXO.LOG.MA.ROLLEN',
  LOGISTIK_MITARBEITER_STANDORT_LOGISTIK_VERWALTER: 'VEXO.LOG.STO.LOG.VERW',
  TOUR_DEFINITION: 'VEXO.TOUR.DEF',
  TOUR_DEFINITION_EIGENSCHAFTEN: 'VEXO.TOUR.DEF.EIGEN',
  TOUR_DEFINITION_ZEIT: 'VEXO.TOUR.DEF.ZEIT',
} as const;

/** A container was loaded or unloaded. */
export const containerScanEvents: readonly string[] = [
  'Vexo.Logistik.Messaging.Events.ContainerImWerkEingeladenEvent',
  'Vexo.Logistik.Messaging.Events.ContainerImLagerEingeladenEvent',
  'Vexo.Logistik.Messaging.Events.ContainerImWerkAusgeladenEvent',
  'Vexo.Logistik.Messaging.Events.ContainerImLagerAusgeladenEvent',
  'Vexo.Logistik.Messaging.Events.ContainerBeimKundenEinladenEvent',
  'Vexo.Logistik.Messaging.Events.ContainerBeimKundenAusladenEvent',
];

/**
 * The six scan events plus two for joining and leaving a tour. An event added to
 * containerScanEvents lands here as well.
 */
export const containerZyklusEvents: readonly string[] = [
  ...containerScanEvents,
  'Vexo.Logistik.Messaging.Events.ContainerTourZugeordnetEvent',
  'Vexo.Logistik.Messaging.Events.ContainerTourEntferntEvent',
];

/**
 * Neither name occurs in the two lists above, so a check against those does not cover these
 * events.
 */
export const tourContainerEvents: readonly string[] = [
  'Vexo.Logistik.Messaging.Events.TourContainerEingeladenEvent',
  'Vexo.Logistik.Messaging.Events.TourContainerAusgeladenEvent',
];

export interface NotificationMessage {
  // The back end does not keep to one case: compare without regard to it.
  notification_type: string;
  // JSON text of one of the content records below.
  content: string;
  timestamp_utc: string;
  user_id: string;
}

export interface ReadModelUpdatedNotification {
  // INSERT, UPDATE or DELETE, in any case.
  method: string;
  // One of the entity type codes, in any case.
  entity_type: string;
  // Qualified event name; here the case counts.
  reason: string;
  // JSON text of the changed record.
  entity: string;
}

/**
 * Shares command_type, trace_identifier and request_id with the failure record, so both outcomes
 * can be matched by the same fields.
 */
export interface CommandSucceededNotification {
  command_type: string;
  trace_identifier: string;
  request_id: string;
}

export interface CommandFailedNotification {
  command_type: string;
  object_type: string;
  error_text: string;
  trace_identifier: string;
  request_id: string;
}

export interface ZugriffUpdatedNotification {
  system_benutzer_id: string;
}

export interface ContainerZyklusScanEntity {
  container_zyklus_id: string;
  container_nummer: string;
  tour_id_liste: string[];
}

export interface TourEntity {
  tour_id: string;
  /**
   * Optional here, although the Tour record requires it: a missing list is not the same as an
   * empty one.
   */
  leer_container_nummern?: string[];
}

export interface AbholungEntity {
  tour_ids: string[];
}

export interface LieferungEntity {
  tour_ids: string[];
}

/**
 * Names no tour, unlike the pick-up and delivery entities; the customer is the only link it
 * offers.
 */
export interface LieferauftragEntity {
  kunde_id: string;
}
