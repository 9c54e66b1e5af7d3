import { describe, expect, it } from 'vitest';
import type { Zugriff } from '../contract/records';
import { BenutzerHatBerechtigungenAction, KeineBenutzerBerechtigungenAction } from '../state/actions';
import { AuthLogoutAction, initialAuthState } from './auth';
import {
  ZugriffGeladenAction,
  ZugriffItemGeladenAction,
  getMitarbeiter,
  getMitarbeiterShortName,
  initialZugriffState,
  zugriffReducer,
} from './zugriff';
import { evaluate } from './zugriff-reactions';

describe('a loaded access record', () => {
  const none = KeineBenutzerBerechtigungenAction();
  const key = (key: string) => ZugriffGeladenAction({ key, zugriff: true });
  const kept = (item: Zugriff) => ZugriffItemGeladenAction({ key: 'LOGISTIK', item });
  const drives = { ist_fahrer: true };
  const manages = { ist_fahrer: true, ist_standort_logistik_verwalter: true };
  const leads = { ist_logistik_mitarbeiter: true, ist_logistik_leiter: true };

  it.each([
    ['no record', null, [none]],
    ['an assistant driver', { ist_hilfs_fahrer: true }, [none]],
    ['a head of logistics who is no staff', { ist_logistik_leiter: true, ist_fahrer: null }, [none]],
    ['a driver', drives, [kept(drives)]],
    ['a driver who manages', manages, [key('LOGISTIKVERWALTUNG'), kept(manages)]],
    ['a leading staff member', leads, [key('LOGISTIKVERWALTUNG'), key('LOGISTIK'), kept(leads)]],
  ])('%s', (_, record, expected) => {
    expect(evaluate(record, false)).toEqual(expected);
    const back = expected[0] === none ? [] : [BenutzerHatBerechtigungenAction()];
    expect(evaluate(record, true)).toEqual([...expected, ...back]);
  });
});

it('names the user from the record, or from the sign-in while a part is missing', () => {
  const names = (logistik: Zugriff | null, displayName?: string) => {
    const auth = { ...initialAuthState, userInfo: displayName ? { displayName } : null };
    const state = { Zugriff: { logistik }, Auth: { auth } };
    return [getMitarbeiterShortName(state), getMitarbeiter(state)];
  };
  expect(names(null)).toEqual(['', '']);
  expect(names(null, 'jonas@firm')).toEqual(['jonas@firm', 'jonas@firm']);
  expect(names({ mitarbeiter_vorname: 'Jonas' }, 'jonas@firm')).toEqual(['Jonas', 'jonas@firm']);
  expect(names({ mitarbeiter_vorname: 'Jonas', mitarbeiter_nachname: 'Petersen' })).toEqual([
    'Jonas',
    'Jonas Petersen',
  ]);
});

it('forgets the record when its user signs out', () => {
  const held = zugriffReducer(undefined, ZugriffItemGeladenAction({ key: 'LOGISTIK', item: {} }));
  expect(held.logistik).toEqual({});
  expect(zugriffReducer(held, AuthLogoutAction())).toEqual(initialZugriffState);
});
