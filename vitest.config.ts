import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{src,simulator,scripts}/**/*.spec.ts'],
    setupFiles: ['src/test-setup.ts'],
    // Mocks and timers of one test must not reach the next.
    restoreMocks: true,
  },
});
