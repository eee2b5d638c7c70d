import { DEVICE_SCENARIOS } from './device-scenarios';
import { ENGINE_SCENARIOS } from './engine-scenarios';
import { NETWORK_SCENARIOS } from './network-scenarios';
import { PLAYER_SCENARIOS } from './player-scenarios';

export type { World } from './scenario';

/** Run on the phone's adapters over fake native modules, and on the browser's in Chromium. */
export const SCENARIOS = [
  ...DEVICE_SCENARIOS,
  ...NETWORK_SCENARIOS,
  ...ENGINE_SCENARIOS,
  ...PLAYER_SCENARIOS,
];
