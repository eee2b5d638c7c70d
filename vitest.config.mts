/*
 * Splits the Vitest run into two projects, quick unit tests and long-running journeys, which share
 * one path-alias setup.
 */
import { defineConfig } from 'vitest/config';

/**
 * Each project needs `extends: true` to inherit the root `resolve` setting. The filename suffix
 * keeps the sets apart: `test/journeys/a.journey.ts` lies under the unit glob's `test` folder but
 * lacks `.test.`. Timeouts are milliseconds, so 300_000 allows a journey five minutes.
 */
export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{src,host,scripts,test}/**/*.test.{ts,tsx}'],
          testTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['test/journeys/**/*.journey.ts'],
          setupFiles: ['test/journeys/support/failure-report.ts'],
          testTimeout: 300_000,
          hookTimeout: 600_000,
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
});
