import type { AppRestart } from './restart.types';

/** A browser follows the time zone by itself. */
export const appRestart: AppRestart | null = null;
