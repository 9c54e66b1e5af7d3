/*
 * Builds the simulated customers once, when the module loads, from a text table with one line
 * each. Ids, numbers and special cases follow from a line's position, so the data are the same on
 * every run. Each entry holds master data, the customer record and one or two delivery addresses,
 * tied together by `kunde_id`. The works named in a line must exist in `werke`, which supplies its
 * title and decides the standard storage place.
 */
import type { Kunde, Lieferadresse, LogistikStammKunde } from '../../src/contract/records';
import { werke } from './places';

/** Name, short name, street, postcode, town, works that processes the laundry. Ids follow from the order. */
const table = `
Hotel Alsterblick|Alsterblick|An der Alster 72|20099|Hamburg|W10
Klinikum Elbufer|Kl. Elbufer|Elbchaussee 310|22609|Hamburg|W10
Seniorenhaus Lindenhof|Lindenhof|Lindenallee 5|22769|Hamburg|W10
Hotel Speicherstadt|Speicherst.|Am Sandtorkai 18|20457|Hamburg|W10
Pflegeheim Morgensonne|Morgensonne|Wandsbeker Chaussee 201|22089|Hamburg|W10
Gasthaus Zum Anker|Anker|Finkenwerder Norderdeich 3|21129|Hamburg|W11
Rehaklinik Harburger Berge|Reha Harburg|Langenbeker Weg 44|21077|Hamburg|W11
Hotel Süderelbe|Süderelbe|Harburger Schloßstraße 9|21079|Hamburg|W11
Kindertagesstätte Regenbogen|Regenbogen|Mundsburger Damm 12|22087|Hamburg|W10
Praxiszentrum Eppendorf|PZ Eppendorf|Eppendorfer Landstraße 60|20249|Hamburg|W10
Hotel Michelblick|Michelblick|Ludwig-Erhard-Straße 14|20459|Hamburg|W10
Krankenhaus St. Ansgar|St. Ansgar|Slebuschstieg 20|20537|Hamburg|W10
Jugendherberge Stintfang|Stintfang|Alfred-Wegener-Weg 5|20459|Hamburg|W10
Restaurant Fischmarkt 8|Fischmarkt 8|Große Elbstraße 8|22767|Hamburg|W10
Seniorenresidenz Alstertal|Alstertal|Heegbarg 30|22391|Hamburg|W10
Hotel Bergedorfer Hof|Bergedorf|Bergedorfer Markt 2|21029|Hamburg|W10
Hotel Holstenhof|Holstenhof|Untertrave 104|23552|Lübeck|W20
Klinik Travemünde|Kl. Travem.|Am Kurgarten 4|23570|Lübeck|W20
Pension Möwennest|Möwennest|Vorderreihe 61|23570|Lübeck|W20
Seniorenzentrum Wakenitz|Wakenitz|Falkenstraße 33|23564|Lübeck|W20
Hotel Hansekogge|Hansekogge|Beckergrube 55|23552|Lübeck|W20
Strandhotel Timmendorf|Timmendorf|Strandallee 73|23669|Timmendorfer Strand|W20
Kurklinik Scharbeutz|Scharbeutz|Seestraße 18|23683|Scharbeutz|W20
Gasthof Ratekau|Ratekau|Bäderstraße 21|23626|Ratekau|W20
Pflegeheim Stecknitz|Stecknitz|Kronsforder Allee 88|23560|Lübeck|W20
Hotel Ahrensburger Schloss|Ahrensburg|Lübecker Straße 1|22926|Ahrensburg|W10
Klinik Bad Oldesloe|Oldesloe|Schützenstraße 55|23843|Bad Oldesloe|W10
Rasthof Reinfeld|Reinfeld|Feldstraße 2|23858|Reinfeld|W10
Hotel Elbmarsch|Elbmarsch|Hauptstraße 40|21436|Marschacht|W11
Landhaus Vierlande|Vierlande|Kirchwerder Hausdeich 118|21037|Hamburg|W10
Hospiz Sternenbrücke Ost|Sternenbr.|Sandmoorweg 62|22559|Hamburg|W10
Wellnesshotel Sachsenwald|Sachsenwald|Am Riesenbett 7|21521|Aumühle|W10
Wohnstift Othmarschen|Othmarschen|Waitzstraße 15|22607|Hamburg|W10
Hotel Kaiserkai|Kaiserkai|Am Kaiserkai 26|20457|Hamburg|W10
Zahnklinik Winterhude|Winterhude|Barmbeker Straße 8|22303|Hamburg|W10
Hotel Niendorfer Gehege|Niendorf|Niendorfer Marktplatz 3|22459|Hamburg|W10
Tagungshaus Volksdorf|Volksdorf|Im Alten Dorfe 28|22359|Hamburg|W10
Feuerwache Veddel|FW Veddel|Veddeler Straße 10|20539|Hamburg|W11
Hotel Buxtehude Zentrum|Buxtehude|Bahnhofstraße 11|21614|Buxtehude|W11
Schiffsausrüster Petersen|Petersen|Reiherdamm 44|20457|Hamburg|W11
`;

/**
 * One customer in the two record shapes of the contract, with the addresses that belong to both.
 */
export interface Stammkunde {
  readonly stamm: LogistikStammKunde;
  readonly kunde: Kunde;
  readonly adressen: readonly Lieferadresse[];
}

/**
 * `trim` takes off the line breaks at both ends of the table, which would otherwise become
 * customers without data.
 */
export const kunden: readonly Stammkunde[] = table
  .trim()
  .split('\n')
  .map((line, index) => {
    // Fields count by position, so each line needs all six, and no text may contain the separator.
    const [name, kurz, strasse, plz, ort, werk_id] = line.split('|');
    // The first line gives K1001, the 26th K1026. A line put in between moves all later ids and
    // special cases, and `working-day.spec.ts` relies on K1026 and K1027; new customers belong at
    // the end.
    const kunde_id = `K${1001 + index}`;
    // One without an internal number, as the master data of years have them.
    const intern = index === 5 ? '' : String(501 + index);
    // A works missing from `werke` would stop the module from loading, at the first use of `werk`
    // below.
    const werk = werke.find((one) => one.werk_id === werk_id)!;
    // Every fourth customer, from the second on, has a separate place for deliveries; K1026 with
    // index 25 is one, K1027 with 26 isn't. For the others the spread of `false` adds nothing, so
    // those fields are absent rather than empty.
    const adresse = (nummer: number, zusatz: string): Lieferadresse => ({
      lieferadresse_id: `${kunde_id}-${nummer}`,
      kunde_id,
      lieferadressen_nummer: nummer,
      lieferadresse_bezeichnung: name + zusatz,
      lieferadresse_strasse: strasse,
      lieferadresse_plz: plz,
      lieferadresse_ort: ort,
      hat_anlieferungs_adresse: index % 4 === 1,
      ...(index % 4 === 1 && {
        anlieferungs_adresse_bezeichnung: 'Wäscheannahme im Hof',
        anlieferungs_adresse_strasse: `${strasse} (Hinterhof)`,
        anlieferungs_adresse_plz: plz,
        anlieferungs_adresse_ort: ort,
      }),
    });
    // Both records repeat the same values under different field names and have to agree. Every
    // sixth customer, from the second on, gets a second address: index 25 leaves 1 when divided by
    // 6, so K1026 has K1026-1 and K1026-2, on the same street.
    return {
      stamm: {
        kunde_id,
        bezeichnung: name,
        kurz_bezeichnung: kurz,
        kunden_nummer: String(21001 + index),
        interne_nummer: intern,
      },
      kunde: {
        kunde_id,
        kunde_bezeichnung: name,
        kunde_kurz_bezeichnung: kurz,
        kunden_nummer: String(21001 + index),
        kunde_interne_nummer: intern,
        kunde_standard_bearbeitungs_werk: `${werk.standort_bezeichnung} - ${werk_id}`,
        kunde_standard_lagerplatz: werk.standort_id === 'HL' ? 'L21-01' : 'L12-01',
      },
      adressen: [adresse(1, ''), ...(index % 6 === 1 ? [adresse(2, ', Haus B')] : [])],
    };
  });

/**
 * Gives undefined for an unknown id and also for null or undefined, as every customer has a text
 * as id.
 */
export const findKunde = (kunde_id?: string | null) => kunden.find((one) => one.kunde.kunde_id === kunde_id);
