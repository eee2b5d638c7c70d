import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness';
import type { BrightnessPort } from './brightness.types';

/** With automatic brightness, some phones never store the level that the module reads, and it fails each time. */
const UNKNOWN_LEVEL = 0.5;

export const brightnessPort: BrightnessPort = {
  get: () => getBrightnessAsync().catch(() => UNKNOWN_LEVEL),
  set: (level) => setBrightnessAsync(level),
  // Setting the former level would keep the window from following the system's automatic brightness.
  restore: () => restoreSystemBrightnessAsync(),
};
