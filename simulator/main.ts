import { startSimulator } from './simulator';

const options = { testMode: true, keyFile: 'node_modules/.cache/simulator/key.pem' };
const [appUrl] = process.argv.slice(2);
// The usual ports keep the address, and with it what the browser stores; taken ones must not stop a newcomer.
const simulator = await startSimulator({ ...options, appUrl, port: appUrl ? 4201 : 4200 }).catch((error) => {
  if (appUrl || error.code !== 'EADDRINUSE') throw error;
  return startSimulator(options);
});

console.log(`
  The app:        ${simulator.appUrl}   (in a phone-sized window; Jonas Berger is the driver)
  Codes to scan:  ${simulator.serverUrl}/codes
  Without a camera, click the codes at the end of each page, and the containers' numbers in the list that
  the menu ⋮ shows ("Container Liste einblenden").

  Every start begins with the same morning. Ctrl+C ends it.
`);
