import type { ReactNode } from 'react';

/** Stopped, a drift stays where it is; a new seed starts it over. */
export type DriftProps = { seed: string; isRunning: boolean; children: ReactNode };
