/*
 * Checks tourStartenView as a table: each row gives the overrides for a tour, the commands, the
 * person and perhaps one command still underway, and states which keys the dialog then shows. The
 * helper shown turns the view into one line, so a single string comparison covers the waiting
 * line, panels, buttons and scan button, including their order. Headlines, icons and panel errors
 * stay out of that line, so these rows don't check them.
 */
import { describe, expect, it } from 'vitest';
import type { Tour, TourCommands, Zugriff } from '../../../contract/records';
import { PostTourEinladenFertigAction, PostTourFahrerZuordnenAction } from '../../../state/binding-actions';
import { testTour, testZugriff } from '../../../state/testing/tour';
import { keyOf } from '../../elements/text/texts';
import { type TourStart, tourStartenView } from './tour-starten-view';

/**
 * These overrides are spread over testTour(), so a row names just the flags that matter to it.
 */
const loaded: Partial<Tour> = { ist_eingeladen: true };
const started: Partial<Tour> = { ist_eingeladen: true, ist_gestartet: true };
const mayStart: Partial<TourCommands> = { benutzer_kann_starten: true };
const mayAssign: Partial<TourCommands> = { benutzer_kann_fahrer_zuordnen: true };
/**
 * Another mitarbeiter_id is enough to make isDriver false; ist_fahrer stays as in testZugriff, so
 * the view picks the refusal for a driver of some other tour.
 */
const other: Zugriff = { ...testZugriff, mitarbeiter_id: 'M2' };
/**
 * Still M2, but no driver: the view takes the other refusal and offers no takeover, even where the
 * row grants mayAssign.
 */
const helper: Zugriff = { ...other, ist_fahrer: false };

/** The texts of panels and buttons, less what all keys have in common; "scan" for the scan button. */
function shown(
  tour: Partial<Tour> | null,
  commands: Partial<TourCommands>,
  zugriff: Zugriff | null,
  sent?: string,
) {
  // A null tour stays null instead of becoming a default tour; otherwise the overrides win because
  // they are spread last.
  const start = { tour: tour && { ...testTour(), ...tour }, tourCommands: commands, zugriff };
  // The view compares nothing but the type of a command, so an object without payload will do.
  const underway = sent ? [{ type: sent }] : [];
  const view = tourStartenView({ ...start, tourLoading: false, underway, error: null } as TourStart);
  const texts = [
    view.label,
    ...(view.panels ?? []).flatMap((panel) => [panel.label, ...(panel.buttons ?? []).map((one) => one.text)]),
    ...(view.buttons ?? []).map((button) => button?.text),
  ];
  // Missing labels and the null places among the buttons drop out here. A key without the common
  // prefix stays whole, as Label_tour_fertig_eingeladen does.
  const keys = texts.flatMap((text) => (text ? [keyOf(text).replace('Dialog_TourStarten_', '')] : []));
  return [...keys, ...(view.scanButton ? ['scan'] : [])].join(' ');
}

describe('the dialog that starts a tour', () => {
  it.each<[string, Partial<Tour> | null, Partial<TourCommands>, Zugriff | null, string, sent?: string]>([
    ['its driver', loaded, mayStart, testZugriff, 'Lbl_CockpitScannen Btn_Zurueck scan'],
    [
      'its driver, just after loading',
      {},
      {},
      testZugriff,
      'Lbl_StandWirdGeladen',
      PostTourEinladenFertigAction.type,
    ],
    ['its driver, whose end of loading was refused', {}, {}, testZugriff, 'Label_tour_fertig_eingeladen'],
    ['its driver, who may not start yet', loaded, {}, testZugriff, 'Btn_Zurueck'],
    ['its driver on the road', started, {}, testZugriff, 'Lbl_TourGestartet2 Btn_Weiter'],
    [
      'another driver',
      loaded,
      mayAssign,
      other,
      'Lbl_BenutzerDarfTourNichtStartenNichtFahrerDerTour Btn_NeueTourAuswaehlen Btn_TourUebernehmen',
    ],
    [
      'another driver who is taking over',
      loaded,
      mayAssign,
      other,
      'Lbl_StandWirdGeladen Lbl_BenutzerDarfTourNichtStartenNichtFahrerDerTour',
      PostTourFahrerZuordnenAction.type,
    ],
    [
      'another driver without the right to take over',
      loaded,
      {},
      other,
      'Lbl_BenutzerDarfTourNichtStartenNichtFahrerDerTour Btn_NeueTourAuswaehlen',
    ],
    [
      'somebody who is no driver',
      loaded,
      mayAssign,
      helper,
      'Lbl_BenutzerDarfTourNichtStartenKeinFahrer Btn_NeueTourAuswaehlen',
    ],
    ['another driver once it has started', started, mayAssign, other, ''],
    ['nobody yet', null, {}, null, ''],
  ])('for %s', (_, tour, commands, zugriff, expected, sent) => {
    // An empty string means that there is no text and no scan button. With tour and zugriff both
    // null, isDriver holds, yet there is no panel, no waiting line and no button.
    expect(shown(tour, commands, zugriff, sent)).toBe(expected);
  });
});
