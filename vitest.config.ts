import { readFileSync } from 'node:fs';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  plugins: [
    {
      // As the build does it.
      name: 'svg-text',
      enforce: 'pre',
      load: (id) =>
        id.endsWith('.svg') ? `export default ${JSON.stringify(readFileSync(id, 'utf8'))}` : undefined,
    },
  ],
  test: {
    include: ['{src,simulator,scripts}/**/*.spec.ts'],
    setupFiles: ['src/test-setup.ts'],
    // Mocks and timers of one test must not reach the next.
    restoreMocks: true,
    // On a busy machine the slowest tests take several times as long: that is no fault of theirs.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
});
