import { defineConfig } from 'vitest/config';

export default defineConfig({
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
