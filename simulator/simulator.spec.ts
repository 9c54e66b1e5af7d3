/*
 * Drives a whole simulator from outside, over HTTP, WebSocket and raw sockets, as the app and a
 * browser would. Each test starts its own one, so no tour, log or fault carries over to the next.
 * Requests to the back end mostly go through phone(), which signs a person in first. The switches
 * are the second way in: they cause faults, change rights, drop the hub's connections and hand out
 * the log, which shows what the back end made of a request when the phone itself saw only an
 * error.
 */
import { createHash, createPublicKey, verify } from 'node:crypto';
import { connect } from 'node:net';
import { HubConnectionBuilder, HttpTransportType, LogLevel } from '@microsoft/signalr';
import { operations, packages } from '../src/contract/operations';
import { cycleId } from './world/world';
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  type NotificationMessage,
  containerZyklusEvents,
  tourContainerEvents,
} from '../src/contract/notifications';
import type {
  MessageResponse,
  Tour,
  TourCommands,
  TourFahrzeug,
  ContainerZyklusScanDataSet,
} from '../src/contract/records';
import type { PersonKey } from './identity/people';
import { type Simulator, startSimulator } from './simulator';
import { Switches } from './switches/client';

type Auth0Deployment = Record<'domain' | 'clientID' | 'redirectUri' | 'packageIdentifier', string>;

let simulator: Simulator;
let switches: Switches;
beforeEach(async () => {
  // Without a port the simulator takes free ones, so it can't collide with one that is already
  // running.
  simulator = await startSimulator();
  switches = new Switches(simulator.serverUrl);
});
afterEach(() => simulator.close());

/** Somebody's phone: commands give the status and the answer, queries the answer. */
async function phone(person: PersonKey) {
  const { access_token } = await switches.token(person);
  const headers = { Authorization: `Bearer ${access_token}`, 'Content-Type': 'application/json-patch+json' };
  const url = `${simulator.serverUrl}/vexo/api/`;
  return {
    token: access_token,
    // Paths start below "logistik/query/containerscan/". Anything but a 200 fails the test right
    // here, with the path as the message.
    get: async <Answer>(path: string): Promise<Answer> => {
      const response = await fetch(`${url}logistik/query/containerscan/${path}`, { headers });
      expect(response.status, path).toBe(200);
      return response.json() as Promise<Answer>;
    },
    // Doesn't check the status, so that refusals can be tested too. The record is spread last: a
    // timestamp_utc of its own replaces the current time, which is how a command is sent again as
    // the same one.
    send: async (path: string, record: object) => {
      const body = JSON.stringify({ timestamp_utc: new Date().toISOString(), ...record });
      const response = await fetch(`${url}logistik/command/${path}`, { method: 'POST', headers, body });
      const answer = (await response.json()) as MessageResponse & { error?: string };
      return { status: response.status, error: answer.error, trace: answer.properties?.TraceIdentifier };
    },
  };
}

// The steps build on each other, so their order matters: each refusal is checked while the tour is
// in the state that causes it.
test("a driver's day: each command opens the way to the next, and what can't be is refused", async () => {
  const jonas = await phone('fahrer');
  const tour_id = 'T100';
  const tour = () => jonas.get<Tour>(`touren/${tour_id}`);
  const may = () => jonas.get<TourCommands>(`${tour_id}/commands`);
  // Asks for the dataset again each time and gives undefined when the container is not in it.
  const zyklus = async (nummer: string) =>
    (await jonas.get<ContainerZyklusScanDataSet>(`touren/${tour_id}/dataset`)).zyklen.find(
      (one) => one.container_nummer === nummer,
    );
  const ok = async (path: string, record: object) =>
    expect(await jonas.send(path, { tour_id, ...record }), path).toMatchObject({ status: 200 });
  // The reason is compared in full, so a command refused for another reason fails the test as
  // well.
  const refused = async (path: string, record: object, reason: string) =>
    expect(await jonas.send(path, { tour_id, ...record }), path).toMatchObject({
      status: 400,
      error: reason,
    });
  const werk = { standort_id: 'HH', werk_id: 'W10' };
  const lager = { standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-01' };
  const kunde_id = 'K1026';

  await refused(
    'container/werk/einladen',
    { ...werk, container_nummer: '999999' },
    'Der Container 999999 ist unbekannt.',
  );
  // The tour can't start before "einladenfertig", whatever is on board.
  await refused('touren/starten', werk, 'Die Tour Shuttle Lübeck ist noch nicht fertig eingeladen.');
  await ok('container/werk/einladen', { ...werk, container_nummer: '100001' });
  await ok('container/werk/einladen', { ...werk, container_nummer: '100002' });
  await ok('container/werk/einladen', { ...werk, container_nummer: '800001', ist_leercontainer: true });
  // What was loaded is kept under site and tour, here "HH/T100".
  expect((await zyklus('100001'))?.eingeladen).toMatchObject({ 'HH/T100': { hat_wert: true } });
  expect((await may()).benutzer_kann_starten).toBe(false);

  // Only this command turns benutzer_kann_starten from false to true; the three loaded containers
  // alone did not.
  await ok('touren/einladenfertig', { ...werk, transportliste_drucken: true });
  expect((await may()).benutzer_kann_starten).toBe(true);
  await ok('touren/starten', werk);
  expect(await may()).toMatchObject({ benutzer_kann_starten: false, benutzer_kann_ankommen: true });
  expect((await tour()).container_nummern).toContain('100001');
  // What stayed at the works is no longer looked for on the way.
  expect(await zyklus('100003')).toBeUndefined();
  await refused('touren/starten', werk, 'Die Tour Shuttle Lübeck ist schon gestartet.');
  await refused(
    'container/werk/einladen',
    { ...werk, container_nummer: '100003' },
    'Die Tour Shuttle Lübeck ist schon gestartet.',
  );

  // 100001 and the empty 800001 are on board and may be unloaded. 100003 was refused at the works
  // after the start, so it can't be unloaded here.
  await ok('container/kunde/ausladen', { kunde_id, container_nummer: '100001' });
  await ok('container/kunde/ausladen', { kunde_id, container_nummer: '800001', ist_leercontainer: true });
  await refused(
    'container/kunde/ausladen',
    { kunde_id, container_nummer: '100003' },
    'Der Container 100003 ist nicht auf dem Fahrzeug.',
  );
  // Dirty laundry joins the tour by being scanned at the customer's; below, its cycle bears that
  // customer's id.
  await ok('container/kunde/einladen', { kunde_id, container_nummer: '700001', ist_schmutzcontainer: true });
  await ok('lieferungen/kunde/fertig', { kunde_id, lieferung_id: 'T100-L1', rest_container: 1 });
  await ok('abholungen/kunde/fertig', { kunde_id, abholung_id: 'T100-A1', rest_container: 1 });
  expect((await tour()).leer_container_nummern).toEqual([]);
  expect(await zyklus('700001')).toMatchObject({ container_ist_schmutz_waesche: true, kunde_id });

  // The tour leads from HH to HL, so the same command is refused with the works and accepted with
  // the store.
  await refused('touren/ankommen', werk, 'Die Tour Shuttle Lübeck endet nicht am Standort HH.');
  await ok('touren/ankommen', lager);
  // This one was left at the customer's and can't be unloaded a second time.
  const delivered = '100001';
  for (const container_nummer of (await tour()).container_nummern.filter((one) => one !== delivered))
    await ok('container/lager/ausladen', { ...lager, container_nummer });
  // The dirty 700001 is still on board, and that alone keeps the tour from counting as unloaded.
  expect((await tour()).ist_ausgeladen).toBe(false);
  await ok('container/lager/ausladen', { ...lager, container_nummer: '700001' });
  expect((await tour()).ist_ausgeladen).toBe(true);

  const next = await jonas.get<TourFahrzeug[]>('standorte/HL/tourfahrzeuge');
  expect(next.filter((one) => one.tour_ist_rueckfahrt).map((one) => one.tour_id)).toEqual(['T101']);
  // The dirty laundry goes on with the return trip.
  const back = await jonas.get<ContainerZyklusScanDataSet>('touren/T101/dataset');
  expect(back.zyklen.map((one) => one.container_nummer)).toContain('700001');
});

test('a command sent again after a cut answer is carried out once, and the log tells what became of each', async () => {
  const jonas = await phone('fahrer');
  const record = {
    tour_id: 'T100',
    standort_id: 'HH',
    werk_id: 'W10',
    container_nummer: '800001',
    ist_leercontainer: true,
    timestamp_utc: '2026-01-05T05:00:00.000Z',
  };
  const path = 'container/werk/einladen';
  const load = () => jonas.send(path, record);
  // Each fault serves one request, in the order in which they were set: the first attempt is cut
  // before the back end acts, the second after it has acted, and the third gets a 503 without
  // reaching it. The fourth goes through.
  await switches.disturb({ path, times: 1, cut: 'before' });
  await switches.disturb({ path, times: 1, cut: 'after' });
  await switches.disturb({ path, times: 1, status: 503 });
  // Both cuts look alike to the phone, though only the second command was carried out. That is why
  // it has to send again with the same time.
  await expect(load()).rejects.toThrow('fetch failed');
  await expect(load()).rejects.toThrow('fetch failed');
  expect(await load()).toMatchObject({ status: 503 });
  const first = await load();
  // Only the same instant makes it the same command.
  const later = await jonas.send(path, { ...record, timestamp_utc: '2026-01-05T05:00:01.000Z' });

  expect([first.status, later.status]).toEqual([200, 200]);
  expect(later.trace).not.toBe(first.trace);
  // Two commands were carried out, one second apart, but the container is listed only once.
  expect((await jonas.get<Tour>('touren/T100')).leer_container_nummern).toEqual(['800001']);
  const log = await switches.log();
  // The fourth entry is the resent command: answered with 200 and marked as repeated, but not
  // applied again, since the second attempt had already done so.
  expect(log.filter((one) => one.path.endsWith(path))).toMatchObject([
    { outcome: 'cut', applied: false, who: 'fahrer', body: record },
    { outcome: 'cut', applied: true },
    { outcome: 'answered', status: 503, applied: false },
    { outcome: 'answered', status: 200, applied: false, repeated: true },
    { outcome: 'answered', status: 200, applied: true, repeated: false },
  ]);
});

test('the hub lets in who has a token, and reports a command and then what it changed', async () => {
  const jonas = await phone('fahrer');
  const connection = (token: string) =>
    new HubConnectionBuilder()
      .withUrl(`${simulator.serverUrl}/vexo/api/shared/notifications/auth`, {
        transport: HttpTransportType.WebSockets,
        accessTokenFactory: () => token,
      })
      .configureLogging(LogLevel.None)
      .build();
  // A token that belongs to nobody is turned away before the connection stands.
  await expect(connection('nobody').start()).rejects.toThrow('401');

  const hub = connection(jonas.token);
  const heard: NotificationMessage[] = [];
  // The name must be spelled as the hub sends it; a handler under another name would hear nothing.
  hub.on('Notitfy', (message: NotificationMessage) => heard.push(message));
  // Set up before the start, so that the close can't be missed. Without automatic reconnection a
  // dropped connection ends in onclose.
  const closed = new Promise((resolve) => hub.onclose(resolve));
  await hub.start();
  const werk = { tour_id: 'T100', standort_id: 'HH', werk_id: 'W10' };
  const loaded = await jonas.send('container/werk/einladen', { ...werk, container_nummer: '100001' });
  const refused = await jonas.send('touren/starten', werk);

  // The accepted command brings three messages, its success and two changed records, and the
  // refused one brings a single failure: four in all. They come over their own connection, not in
  // step with the HTTP answers, hence the polling.
  await expect.poll(() => heard.length).toBe(4);
  // The content is JSON within the message, and the entity is JSON once more within the content,
  // so it is parsed separately below.
  const contents = heard.map((one) => ({ ...JSON.parse(one.content), type: one.notification_type }));
  expect(contents).toMatchObject([
    { type: 'COMMAND.SUCCEEDED', trace_identifier: loaded.trace },
    { type: 'READMODEL.UPDATED', entity_type: 'VEXO.CONT.ZYKL.SCAN', reason: containerZyklusEvents[0] },
    { type: 'READMODEL.UPDATED', entity_type: 'VEXO.TOUR', reason: tourContainerEvents[0] },
    { type: 'COMMAND.FAILED', trace_identifier: refused.trace, error_text: refused.error },
  ]);
  expect(JSON.parse(contents[1].entity)).toMatchObject({
    container_nummer: '100001',
    tour_id_liste: ['T100'],
  });
  // A changed right is pushed to the phone and already holds for the next query, with the same
  // token as before.
  await switches.rights('fahrer', { ist_fahrer: false });
  await expect.poll(() => heard.at(-1)?.notification_type).toBe('ZUGRIFF.UPDATED');
  expect(await jonas.get<TourCommands>('T100/commands')).toMatchObject({
    benutzer_kann_fahrer_zuordnen: false,
  });
  await switches.dropHub();
  await closed;
});

// Each row gives the title, the request line and the headers. The first promises nine bytes of
// body that never come, so the server is still reading when the connection breaks; the second asks
// for an upgrade without a token.
test.each([
  ['in the middle of a command', 'POST /vexo/api/logistik/command/touren/check', 'Content-Length: 9'],
  [
    'before the hub refuses it',
    'GET /vexo/api/shared/notifications/auth',
    'Connection: Upgrade\r\nUpgrade: websocket',
  ],
])('a phone that hangs up %s leaves the others their back end', async (_, line, headers) => {
  const port = Number(new URL(simulator.serverUrl).port);
  await new Promise<void>((resolve) => {
    // A raw socket, because fetch can't leave a request half sent.
    const hangingUp = connect(port, '127.0.0.1', () => {
      hangingUp.write(`${line} HTTP/1.1\r\nHost: simulator\r\n${headers}\r\n\r\n`);
      // Waits a turn of the event loop to let the write go first, then resets the connection
      // instead of ending it in an orderly way.
      setImmediate(() => hangingUp.resetAndDestroy());
    });
    hangingUp.on('close', () => resolve());
  });
  // The simulator must still answer somebody else after the reset.
  expect(await (await phone('fahrer')).get('fahrzeuge')).not.toEqual([]);
});

test('the app opened as "localhost" moves to the address that the sign-in comes back to', async () => {
  const { href, origin } = new URL('/home?a=1', simulator.appUrl);
  // With "manual" the redirect itself is the answer; followed, its location could not be read.
  // Path and query have to survive the change of host.
  const typed = await fetch(href.replace('127.0.0.1', 'localhost'), { redirect: 'manual' });
  expect(typed.headers.get('location')).toBe(`${origin}/home?a=1`);
});

// Goes through three ways to sign in: tokens in the redirect, the silent renewal by cookie, and a
// code that is exchanged for a token.
test('the provider proves who signed in, and gives a code only to whoever knows its verifier', async () => {
  const config = (await (
    await fetch(`${simulator.appUrl}/assets/config/auth0.json`)
  ).json()) as Auth0Deployment;
  const { domain, clientID, redirectUri, packageIdentifier } = config;
  // Redirects are not followed, since tokens and codes are read from their location header.
  const get = (path: string, query: Record<string, string>, headers = {}) =>
    fetch(`${domain}${path}?${new URLSearchParams(query)}`, { redirect: 'manual', headers });
  const asked = { client_id: clientID, redirect_uri: redirectUri, state: 's', nonce: 'n', person: 'fahrer' };

  const signedIn = await get('/authorize', { ...asked, response_type: 'token id_token' });
  // The tokens come in the fragment, and slice(1) takes off its "#" so that the rest can be read
  // like a query.
  const answer = new URLSearchParams(new URL(signedIn.headers.get('location')!).hash.slice(1));
  expect(answer.get('state')).toBe('s');
  // The signature covers the first two parts with the dot between them, exactly as sent, so they
  // are joined again and not encoded anew.
  const [head, body, signature] = answer.get('id_token')!.split('.');
  const { keys } = (await (await fetch(`${domain}/.well-known/jwks.json`)).json()) as { keys: JsonWebKey[] };
  const key = createPublicKey({ key: keys[0] as never, format: 'jwk' });
  expect(verify('RSA-SHA256', Buffer.from(`${head}.${body}`), key, Buffer.from(signature, 'base64url'))).toBe(
    true,
  );
  // at_hash ties the id token to the access token: the first 16 of the 32 bytes of its SHA-256, in
  // base64url.
  const half = createHash('sha256').update(answer.get('access_token')!).digest().subarray(0, 16);
  expect(JSON.parse(Buffer.from(body, 'base64url').toString())).toMatchObject({
    iss: `${domain}/`,
    aud: clientID,
    nonce: 'n',
    at_hash: half.toString('base64url'),
  });

  // Only name and value are sent back; the attributes after the first semicolon are meant for the
  // browser.
  const cookie = signedIn.headers.get('set-cookie')!.split(';')[0];
  // No person is named and no page may be shown, so the cookie alone can tell who is signed in.
  // The same request without it has to end in "login_required".
  const silent = {
    ...asked,
    person: '',
    response_type: 'token id_token',
    response_mode: 'web_message',
    prompt: 'none',
  };
  expect(await (await get('/authorize', silent, { cookie })).text()).toContain('"access_token"');
  expect(await (await get('/authorize', silent)).text()).toContain('"login_required"');
  // An unknown address to return to gets a plain 400 and no redirect, so nothing is sent there.
  expect((await get('/authorize', { ...asked, redirect_uri: 'http://elsewhere.example/' })).status).toBe(400);

  const redirect_uri = `${packageIdentifier}://callback`;
  // Each call fetches a new code, bound to the hash of "known". Whatever verifier is passed in is
  // hashed and compared with that, so only "known" fits.
  const exchange = async (code_verifier: string) => {
    const code_challenge = createHash('sha256').update('known').digest('base64url');
    const coded = await get('/authorize', { ...asked, response_type: 'code', redirect_uri, code_challenge });
    const code = new URL(coded.headers.get('location')!).searchParams.get('code');
    return fetch(`${domain}/oauth/token`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ grant_type: 'authorization_code', code, code_verifier, redirect_uri }),
    });
  };
  expect(await (await exchange('known')).json()).toMatchObject({ token_type: 'Bearer' });
  expect((await exchange('guessed')).status).toBe(403);
});

test('each of the 88 operations has its own answer', async () => {
  const { token } = await phone('hilfsfahrer');
  // Has to hold a value for each parameter in the paths; a missing one would put "undefined" into
  // the address.
  const samples: Record<string, string> = {
    standortId: 'HH',
    werkId: 'L12',
    bereichId: 'RAMPE',
    tourId: 'T100',
    kundeId: 'K1001',
    lieferungId: 'T100-L1',
    abholungId: 'T100-A1',
    containerNummer: '100001',
    containerZyklusId: cycleId('100001'),
  };
  // Gathers the operations that fail, so that one run names them all.
  const silent: string[] = [];
  for (const { package: name, path, record } of operations) {
    const filled = path.replace(/\{(\w+)\}/g, (_, parameter) => samples[parameter]);
    const response = await fetch(`${simulator.serverUrl}/vexo/api/${packages[name].root}${filled}`, {
      method: record ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${token}` },
      ...(record && { body: '{}' }),
    });
    // A query's answer must be longer than four characters, which rules out "[]", "{}" and "null".
    // For a command the trace identifier is enough, whatever the status.
    const answer = await response.json();
    // A command without a record is refused by its own rules, which is an answer too.
    const fine = record
      ? answer.properties.TraceIdentifier
      : response.ok && JSON.stringify(answer).length > 4;
    if (!fine) silent.push(`${path} ${response.status}`);
  }
  expect(silent).toEqual([]);
  // One entry for each operation: requests to the switches, such as reading this log, are answered
  // before the logging starts.
  expect((await switches.log()).length).toBe(88);
});
