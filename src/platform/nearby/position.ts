/*
 * Asks for permission, then prefers a last known position of at most an hour over a new reading,
 * and coarsens whichever it gets. Refusal, timeout and failure all come back as return values.
 */
import {
  Accuracy,
  getCurrentPositionAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { HOUR_MS, type Logger, systemSleep } from '@/core/base';
import { coarsePoint, type Point } from '@/core/cloud';

const MAX_AGE_MS = HOUR_MS;
const FRESH_POSITION_LIMIT_MS = 15_000;

/** Rounded to a tenth of a degree. Never rejects. */
export async function readApproximatePosition(logger?: Logger): Promise<Point | 'denied' | 'unavailable'> {
  try {
    if (!(await requestForegroundPermissionsAsync()).granted) return 'denied';
    // If the 15 seconds run out first, `position` is empty and the result is 'unavailable'. Losing
    // the race doesn't cancel the location request.
    const position =
      (await getLastKnownPositionAsync({ maxAge: MAX_AGE_MS })) ??
      (await Promise.race([
        getCurrentPositionAsync({ accuracy: Accuracy.Lowest }),
        systemSleep(FRESH_POSITION_LIMIT_MS),
      ]));
    return position
      ? coarsePoint({ lat: position.coords.latitude, lng: position.coords.longitude })
      : 'unavailable';
  } catch (error) {
    logger?.warn('position_not_read', { error });
    return 'unavailable';
  }
}
