import frameDe from '../../public/assets/i18n/de.json';
import fahrzeugDe from '../../public/assets/i18n/dialoge/fahrzeug/de.json';
import fahrzeugPl from '../../public/assets/i18n/dialoge/fahrzeug/pl.json';
import falschesStartwerkDe from '../../public/assets/i18n/dialoge/falsches-startwerk/de.json';
import falschesStartwerkPl from '../../public/assets/i18n/dialoge/falsches-startwerk/pl.json';
import keineBenutzerrechteDe from '../../public/assets/i18n/dialoge/keine-benutzerrechte/de.json';
import keineBenutzerrechtePl from '../../public/assets/i18n/dialoge/keine-benutzerrechte/pl.json';
import keineTourDe from '../../public/assets/i18n/dialoge/keine-tour/de.json';
import keineTourPl from '../../public/assets/i18n/dialoge/keine-tour/pl.json';
import standortDe from '../../public/assets/i18n/dialoge/standort/de.json';
import standortPl from '../../public/assets/i18n/dialoge/standort/pl.json';
import homeDe from '../../public/assets/i18n/home/de.json';
import homePl from '../../public/assets/i18n/home/pl.json';
import framePl from '../../public/assets/i18n/pl.json';
import updateDe from '../../public/assets/i18n/update/de.json';
import updatePl from '../../public/assets/i18n/update/pl.json';

/**
 * The texts of the first screen travel with its code: sixteen small files, asked for one by one, take a phone
 * longer than everything else at start.
 */
export const firstTexts = {
  '': { de: frameDe, pl: framePl },
  'home/': { de: homeDe, pl: homePl },
  'update/': { de: updateDe, pl: updatePl },
  'dialoge/fahrzeug/': { de: fahrzeugDe, pl: fahrzeugPl },
  'dialoge/standort/': { de: standortDe, pl: standortPl },
  'dialoge/keine-benutzerrechte/': { de: keineBenutzerrechteDe, pl: keineBenutzerrechtePl },
  'dialoge/keine-tour/': { de: keineTourDe, pl: keineTourPl },
  'dialoge/falsches-startwerk/': { de: falschesStartwerkDe, pl: falschesStartwerkPl },
};
