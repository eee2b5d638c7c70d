import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness';
import type { BrightnessPort } from './brightness.types';

export const brightnessPort: BrightnessPort = {
  get: () => getBrightnessAsync(),
  set: (level) => setBrightnessAsync(level),
  // Setting the former level would keep the window from following the system's automatic brightness.
  restore: () => restoreSystemBrightnessAsync(),
};
