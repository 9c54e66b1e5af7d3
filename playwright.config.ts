import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results/e2e',
  fullyParallel: true,
  forbidOnly: true,
  workers: 4,
  timeout: 60_000,
  // One hiccup of the build machine must not hold up a change. The report calls such a test flaky.
  retries: process.env['CI'] ? 1 : 0,
  // Four browsers share a busy machine: what takes 1 s alone took 5.5 s there.
  expect: { timeout: 15_000 },
  reporter: [['list'], ['json', { outputFile: 'test-results/e2e.json' }]],
  use: {
    viewport: { width: 412, height: 915 },
    locale: 'de-DE',
    launchOptions: {
      executablePath: process.env['CHROMIUM'],
      args: [
        '--disable-quic',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
      ],
    },
    trace: 'retain-on-failure',
  },
});
