/*
 * Defines the fixed demo people, each built by `person` from a key, a name and a few rights, and
 * lets `findPerson` look them up.
 */
import type { Zugriff } from '../../src/contract/records';

/** Somebody who can sign in: what the identity provider says about them, and their access record. */
export interface Person {
  readonly key: string;
  readonly role: string;
  readonly profile: {
    readonly user_id: string;
    readonly username: string;
    readonly name: string;
    readonly email: string;
    readonly given_name: string;
    readonly family_name: string;
    readonly nickname: string;
    readonly picture: string;
  };
  /**
   * Its `mitarbeiter_id` is compared with a tour's `fahrer_id` when somebody wants to start.
   */
  readonly zugriff: Zugriff;
}

/**
 * All ids derive from the key: `fahrer` becomes `auth0|fahrer`, `benutzer-fahrer` and
 * `mitarbeiter-fahrer`. The rights are spread last, so they override the defaults, which grant
 * nothing.
 */
function person(key: string, role: string, vorname: string, nachname: string, rights: Zugriff): Person {
  return {
    key,
    role,
    profile: {
      user_id: `auth0|${key}`,
      username: key,
      name: `${vorname} ${nachname}`,
      email: `${key}@waescherei.example`,
      given_name: vorname,
      family_name: nachname,
      nickname: key,
      picture: '',
    },
    zugriff: {
      system_benutzer_id: `benutzer-${key}`,
      mitarbeiter_id: `mitarbeiter-${key}`,
      mitarbeiter_vorname: vorname,
      mitarbeiter_nachname: nachname,
      ist_fahrer: false,
      ist_hilfs_fahrer: false,
      ist_logistik_mitarbeiter: false,
      ist_logistik_leiter: false,
      ist_standort_logistik_verwalter: false,
      ist_globaler_logistik_verwalter: false,
      ...rights,
    },
  };
}

/**
 * Property name and first argument have to agree: `PersonKey` comes from the one, while
 * `findPerson` compares with the other.
 */
export const people = {
  fahrer: person('fahrer', 'Fahrer, Hamburg', 'Jonas', 'Berger', {
    standort_id: 'HH',
    ist_fahrer: true,
  }),
  hilfsfahrer: person('hilfsfahrer', 'Hilfsfahrerin, Hamburg', 'Ewa', 'Nowak', {
    standort_id: 'HH',
    ist_hilfs_fahrer: true,
    ist_logistik_mitarbeiter: true,
  }),
  logistik: person('logistik', 'Logistikmitarbeiter, Lübeck', 'Piotr', 'Lewandowski', {
    standort_id: 'HL',
    ist_logistik_mitarbeiter: true,
  }),
  gast: person('gast', 'ohne Rechte', 'Klara', 'Winter', {}),
} as const;

export type PersonKey = keyof typeof people;

/** By the key or by the identity provider's user id. */
export function findPerson(key: string | null | undefined): Person | null {
  // `logistik` and `auth0|logistik` lead to the same person; null, undefined or an unknown key
  // gives null.
  return Object.values<Person>(people).find((one) => key === one.key || key === one.profile.user_id) ?? null;
}
