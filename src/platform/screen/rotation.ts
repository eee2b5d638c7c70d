import { lockPlatformAsync, unlockAsync } from 'expo-screen-orientation';
import type { Logger } from '@/core/base';

/** Android's `SCREEN_ORIENTATION_SENSOR`: upright or sideways, never upside down. */
const BY_SENSOR = 4;

/** Turns the app with the phone, even with auto-rotate off, until the function that this returns is run. */
export function turnWithPhone(logger: Logger): () => void {
  const report = (error: unknown) => logger.debug('rotation_refused', { error });
  lockPlatformAsync({ screenOrientationConstantAndroid: BY_SENSOR }).catch(report);
  return () => {
    unlockAsync().catch(report);
  };
}
