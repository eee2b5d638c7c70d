import type { AdultLock } from '@/core/device';
import { PIN_MISMATCH, pinMessage } from './pin-copy';

export type PinEntry = { hasPin: boolean; pin: string; confirmation: string };

/** When the lock stays closed, `hasPin` tells which form to show next. */
export type PinOutcome =
  { isUnlocked: true } | { isUnlocked: false; hasPin: boolean; message: string | null };

/** Opens the lock, first setting the PIN if it has none. Throws when the lock can't be read or written. */
export async function unlockWithPin(
  lock: Pick<AdultLock, 'status' | 'setPin' | 'unlock'>,
  { hasPin, pin, confirmation }: PinEntry,
): Promise<PinOutcome> {
  if (!hasPin) {
    if (pin !== confirmation) return { isUnlocked: false, hasPin, message: PIN_MISMATCH };
    // A PIN may have been set elsewhere since the form was shown, and `setPin` would replace it unasked.
    if ((await lock.status()).enabled) return { isUnlocked: false, hasPin: true, message: null };
    const saved = await lock.setPin(pin);
    if (saved !== 'ok') return { isUnlocked: false, hasPin, message: pinMessage(saved) };
  }
  const result = await lock.unlock(pin);
  return result === 'ok' ? { isUnlocked: true } : { isUnlocked: false, hasPin, message: pinMessage(result) };
}
