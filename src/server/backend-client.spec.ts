// @vitest-environment jsdom
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import { type PackageName, operation, operations } from '../contract/operations';
import { BackendClient } from './backend-client';

/** Operation, verb, address after "/vexo/api/" and, of a command, the field that holds its body. */
const wire = `
PostAbholungAbsagen POST logistik/command/abholungen/absagen abholungRequest
PostAbholungBemerkungSetzen POST logistik/command/abholungen/bemerkung abholungRequest
PostAbholungEntfernen POST logistik/command/abholungen/entfernen abholungRequest
PostAbholungKundeFertig POST logistik/command/abholungen/kunde/fertig abholungKundeFertigRequest
PostContainerBeimKundenAusladen POST logistik/command/container/kunde/ausladen containerScanRequest
PostContainerBeimKundenEinladen POST logistik/command/container/kunde/einladen containerScanRequest
PostContainerImLagerAusladen POST logistik/command/container/lager/ausladen containerScanRequest
PostContainerImLagerEinladen POST logistik/command/container/lager/einladen containerScanRequest
PostContainerImWerkAusladen POST logistik/command/container/werk/ausladen containerScanRequest
PostContainerImWerkEinladen POST logistik/command/container/werk/einladen containerScanRequest
PostContainerZyklusBeendenMulti POST logistik/command/container/beenden/multi containerZyklusMultiRequest
PostContainerZyklusLieferungZuordnenMulti POST logistik/command/container/lieferung/zuordnen/multi containerZyklusLieferungMultiRequest
PostContainerZyklusNaechsteLieferungZuordnenMulti POST logistik/command/container/lieferung/naechstezuordnen/multi containerZyklusMultiRequest
PostContainerZyklusTourEntfernenMulti POST logistik/command/container/tour/entfernen/multi containerZyklusTourItemsMultiRequest
PostContainerZyklusTourZuordnenMulti POST logistik/command/container/tour/zuordnen/multi containerZyklusTourMultiRequest
PostContainerZyklusUmlagernMulti POST logistik/command/container/umlagern/multi containerZyklusStandortMultiRequest
PostLieferauftragAnlegen POST logistik/command/lieferauftrag/anlegen lieferauftragAnlegenRequest
PostLieferauftragLeercontainerFestlegen POST logistik/command/lieferauftrag/leercontainer lieferauftragLeercontainerRequest
PostLieferauftragLieferungZuordnen POST logistik/command/lieferauftrag/lieferung/zuordnen lieferauftragLieferungRequest
PostLieferauftragStornieren POST logistik/command/lieferauftrag/stornieren lieferauftragStornoRequest
PostLieferungAbsagen POST logistik/command/lieferungen/absagen lieferungRequest
PostLieferungBemerkungSetzen POST logistik/command/lieferungen/bemerkung lieferungRequest
PostLieferungContainerUmbuchenUndAbsagen POST logistik/command/lieferungen/containerumbuchenundabsagen lieferungRequest
PostLieferungEntfernen POST logistik/command/lieferungen/entfernen lieferungRequest
PostLieferungErledigen POST logistik/command/lieferungen/erledigen lieferungRequest
PostLieferungExpeditionOeffnen POST logistik/command/lieferungen/expedition/oeffnen lieferungRequest
PostLieferungExpeditionSchliessen POST logistik/command/lieferungen/expedition/schliessen lieferungRequest
PostLieferungKundeFertig POST logistik/command/lieferungen/kunde/fertig lieferungTourKundeRequest
PostLieferungSonderfahrt POST logistik/command/lieferungen/sonderfahrt lieferungDatenRequest
PostLieferungZeitAendern POST logistik/command/lieferungen/zeit lieferungDatenRequest
PostTourAbsagen POST logistik/command/touren/absagen tourRequest
PostTourAdHocAuslieferung POST logistik/command/touren/adhoc/auslieferung tourAdHocRequest
PostTourAnkommen POST logistik/command/touren/ankommen tourStandortRequest
PostTourAnlegen POST logistik/command/touren/anlegen tourDatenRequest
PostTourBemerkung POST logistik/command/touren/bemerkung tourRequest
PostTourCheck POST logistik/command/touren/check tourRequest
PostTourEinladenFertig POST logistik/command/touren/einladenfertig tourTransportlisteRequest
PostTourEntfernen POST logistik/command/touren/entfernen tourRequest
PostTourFahrerZuordnen POST logistik/command/touren/fahrer/zuordnen tourFahrerRequest
PostTourFahrzeugZuordnen POST logistik/command/touren/fahrzeug/zuordnen tourFahrzeugRequest
PostTourManuellAusgeladen POST logistik/command/touren/manuellausgeladen tourRequest
PostTourReihenfolgeSetzenMulti POST logistik/command/touren/reihenfolge/multi tourReihenfolgeMultiRequest
PostTourStarten POST logistik/command/touren/starten tourStandortRequest
PostTourTransportlisteDruckenStatus POST logistik/command/touren/transportliste/drucken/status tourTransportlisteDruckStatusRequest
PostTourTransportlisteErneutDrucken POST logistik/command/touren/transportliste/erneutdrucken tourRequest
PostTourTransportlisteErneutErstellen POST logistik/command/touren/transportliste/erneuterstellen tourRequest
PostTourZeitAendern POST logistik/command/touren/zeit tourZeitRequest
GetAbholung GET logistik/query/containerscan/abholungen/abholungId
GetContainerZyklen GET logistik/query/containerscan/zyklen/containerNummer
GetFahrzeuge GET logistik/query/containerscan/fahrzeuge
GetKunde GET logistik/query/containerscan/kunden/kundeId
GetLieferung GET logistik/query/containerscan/lieferungen/lieferungId
GetStandortLagerplaetze GET logistik/query/containerscan/standorte/standortId/lagerplaetze
GetStandorte GET logistik/query/containerscan/standorte
GetTour GET logistik/query/containerscan/touren/tourId
GetTourCommands GET logistik/query/containerscan/tourId/commands
GetTourDataSet GET logistik/query/containerscan/touren/tourId/dataset
GetTourFahrzeugNaechste GET logistik/query/containerscan/standorte/standortId/tourfahrzeuge
GetTourScanInfos GET logistik/query/containerscan/touren/tourId/scaninfos
GetZyklus GET logistik/query/containerscan/containerZyklusId
GetStandortFahrzeugListe GET logistik-stamm/query/fuhrpark/standorte/standortId/fahrzeug/liste?page=1&page_size=-1&continuation_token=null
GetKunden GET logistik-stamm/query/kunden
GetStandortAuslieferungsKunden GET logistik-stamm/query/kunden/standorte/standortId/auslieferung
GetStandortKundenListe GET logistik-stamm/query/kunden/standorte/standortId/liste?page=1&page_size=-1&continuation_token=null
GetStandortProduktionsKunden GET logistik-stamm/query/kunden/standorte/standortId/produktion
GetFahrerListe GET logistik-stamm/query/logistikmitarbeiter/fahrer/liste?page=1&page_size=-1&continuation_token=null
GetStandortFahrerListe GET logistik-stamm/query/logistikmitarbeiter/standorte/standortId/fahrer/liste?page=1&page_size=-1&continuation_token=null
GetAusruestungen GET logistik-stamm/query/ausruestungen
GetAusruestungenStruktur GET logistik-stamm/query/ausruestungen/struktur
GetStandortLagerplaetze GET logistik-stamm/query/standorte/standortId/lagerplaetze
GetStandortWerkBereichLagerplaetze GET logistik-stamm/query/standorte/standortId/werke/werkId/bereiche/bereichId/lagerplaetze
GetStandortWerkLagerplaetze GET logistik-stamm/query/standorte/standortId/werke/werkId/lagerplaetze
GetStandortWerke GET logistik-stamm/query/standorte/standortId/werke
GetStandorte GET logistik-stamm/query/standorte
GetStandorteStruktur GET logistik-stamm/query/standorte/struktur
GetEntityTypes GET logistik-stamm/query/templates/entitytypes
GetWochenTage GET logistik-stamm/query/templates/wochentage
GetZeitZonen GET logistik-stamm/query/templates/zeitzonen
GetStandortTourDefinitionListe GET logistik-stamm/query/touren/tourdefinition/standorte/standortId/liste?page=1&page_size=-1&continuation_token=null
GetZugriff GET logistik-stamm/query/zugriff
GetApiInfo GET shared/home/info
GetIdentityClaims GET shared/home/claims
GetIdentityClaimsAdmin GET shared/home/claimsadmin
GetCommandFailedNotification GET shared/query/templates/notifications/commandfailed
GetCommandSucceededNotification GET shared/query/templates/notifications/commandsucceeded
GetNotificationMessage GET shared/query/templates/notifications/notificationmessage
GetNotificationTypes GET shared/query/templates/notificationtypes
GetReadModelUpdatedNotification GET shared/query/templates/notifications/readmodelupdated
`;

/**
 * Builds a fresh client on Angular's HTTP test backend, so no request leaves the test. The store
 * holds nothing but the `AppConfig` slice with the given configuration. Leaving the argument out
 * gives the usual test address, while an explicit null stays null, because a default replaces
 * undefined only.
 */
function setUp(config: Record<string, string> | null = { apiUrl: 'https://backend.test' }) {
  // The testing providers must come after `provideHttpClient`, since they replace the backend that
  // it sets up.
  TestBed.configureTestingModule({
    providers: [
      provideStore({ AppConfig: () => ({ config }) }),
      provideHttpClient(),
      provideHttpClientTesting(),
    ],
  });
  // Injected from the same test bed as the client, so it sees the requests that this client makes.
  const http = TestBed.inject(HttpTestingController);
  const client = TestBed.inject(BackendClient);
  // Sends one operation and returns the request that came of it, without ever answering it.
  const send = (packageName: PackageName, name: string, request = {}) => {
    // Angular's requests are cold: without the subscription nothing would be sent and there would
    // be nothing to find.
    client.send(operation(packageName, name), request).subscribe();
    // The condition accepts any request, so the call fails unless exactly one is open. It also
    // takes the match off the open list, which is why `send` can be called again and again within
    // one test.
    return http.expectOne(() => true).request;
  };
  return { client, http, send };
}

// Watches the client from outside, at the finished request: method, address, headers and body. The
// first test covers the whole table of operations, the others single rules on encoding, refused
// values and the choice of the base address.
describe('BackendClient', () => {
  // Turns each operation into a line in the format of `wire` and compares the two lists. An
  // operation that is missing, added or changed on one side shows up as a differing line, so a new
  // operation needs its line in `wire` as well.
  it('sends every operation as the back end expects it', () => {
    const { send } = setUp();
    // Package and name together pick the operation: `GetStandorte` and `GetStandortLagerplaetze`
    // exist in two packages, with different addresses.
    const sent = operations.map((row) => {
      // The paging values go to all operations, though just the lists put them into their address.
      // The exact comparison thus also shows that the others leave them out. The null token is
      // expected as the text `null`.
      const paging = { page: 1, page_size: -1, continuation_token: null };
      // Every parameter gets its own name as its value, so `standortId` appears literally in the
      // address and two swapped parameters would be noticed. Paging is spread last, so that its
      // real values win over such names.
      const request = { ...Object.fromEntries(row.params.map((name) => [name, name])), ...paging };
      // An object of its own for each operation, so that the body can be recognised by identity
      // further down.
      const body = { body: row.name };
      // A command finds its body under the field named by `record`; a query has no such field and
      // gets the parameters alone.
      const given = row.record ? { ...request, [row.record]: body } : request;
      const {
        method,
        urlWithParams,
        headers,
        body: sentBody,
        withCredentials,
      } = send(row.package, row.name, given);
      // Compares the full list of headers, in order, so an additional one would fail too. The
      // content type is expected for POST and must be absent for GET.
      expect(headers.keys().map((name) => [name, headers.get(name)])).toEqual([
        ['Accept', 'application/json'],
        ...(method === 'POST' ? [['Content-Type', 'application/json-patch+json']] : []),
      ]);
      // `toBe` compares identity: the very object given must arrive in the request, neither copied
      // nor turned into text. For a query the body is null.
      expect(sentBody).toBe(row.record ? body : null);
      // The browser is not asked to send cookies along to another origin.
      expect(withCredentials).toBe(false);
      // If an address did not begin with this base, nothing would be cut off and the line would
      // not match.
      const address = urlWithParams.replace('https://backend.test/vexo/api/', '');
      // Gives, for example, `PostTourCheck POST logistik/command/touren/check tourRequest`; a
      // query's line ends after the address.
      return [row.name, method, address, ...(row.record ? [row.record] : [])].join(' ');
    });
    // Sorting both sides makes the order of the table irrelevant, while duplicates still count.
    // The trim removes the line breaks at both ends of the template text, which would otherwise
    // become empty lines.
    expect(sent.sort()).toEqual(wire.trim().split('\n').sort());
  });

  it('keeps every value within its place in the address', () => {
    const { send } = setUp();
    // The slash becomes `%2F`, the umlaut its two UTF-8 bytes `%C3%BC` and the space `%20`. A bare
    // slash would split the number into two parts of the path.
    expect(send('containerscan', 'GetContainerZyklen', { containerNummer: '1/ü 2' }).url).toMatch(
      /\/zyklen\/1%2F%C3%BC%202$/,
    );
    // Page 0 must be sent although it is falsy, and `page_size`, which is not given, must not
    // appear. A bare `&` would begin a new parameter, and a bare `+` is often read as a space,
    // hence `%26` and `%2B`.
    expect(send('stamm', 'GetFahrerListe', { page: 0, continuation_token: 'a+b&c' }).urlWithParams).toMatch(
      /\/liste\?page=0&continuation_token=a%2Bb%26c$/,
    );
    // An empty id counts as given: it is not refused, and its place in the path stays as two
    // slashes in a row.
    expect(send('containerscan', 'GetTourCommands', { tourId: '' }).url).toMatch(
      /containerscan\/\/commands$/,
    );
  });

  // Two reasons for refusal, each with the parameter named in the message. In the first row
  // `werkId` is left out. In the second `standortId` is `..`, which URL resolution takes as a step
  // up, so the request would end at another address.
  it.each([
    [
      { standortId: 'S' },
      'Required parameter werkId was null or undefined when calling getStandortWerkLagerplaetze.',
    ],
    [
      { standortId: '..', werkId: 'W' },
      'Required parameter standortId was ".." when calling getStandortWerkLagerplaetze.',
    ],
  ])('refuses %j at the call and sends nothing', (request, message) => {
    const { client, http } = setUp();
    // No subscription here: the error has to come from the call itself and not through the
    // observable. `toThrow` with a string looks for that text within the message.
    expect(() => client.send(operation('stamm', 'GetStandortWerkLagerplaetze'), request)).toThrow(message);
    // Fails if a request is still open, and so proves that nothing was sent before the error.
    http.verify();
  });

  // With both addresses set, `apiUrl` wins. A base address is used as it stands, so a slash at its
  // end leads to two in a row. With `sharedUrl` alone, or with no configuration at all, the
  // address is relative.
  it.each([
    [{ apiUrl: 'https://a', sharedUrl: 'https://b' }, 'https://a/vexo/api/shared/home/info'],
    [{ apiUrl: '', sharedUrl: 'https://b/' }, 'https://b//vexo/api/shared/home/info'],
    // No address configured: the app's own origin, and so without a token.
    [{ apiUrl: '' }, '/vexo/api/shared/home/info'],
    [{ sharedUrl: 'https://b' }, '/vexo/api/shared/home/info'],
    [null, '/vexo/api/shared/home/info'],
  ])('with the configuration %j calls %s', (config, url) => {
    // The cast only satisfies the type checker; at run time the null of the last row reaches
    // `setUp` unchanged.
    expect(setUp(config as Record<string, string>).send('shared', 'GetApiInfo').url).toBe(url);
  });
});
