import type { AdultLock, PinResult } from '@/core/device';
import { PIN_MISMATCH, pinMessage } from './pin-copy';

const PIN_ALREADY_SET = 'Un code existe déjà. Utilisez « Modifier le code ».';

export type PinMode = 'create' | 'change' | 'unlock' | 'remove';
export type PinTexts = { current: string; next: string; confirmation: string };

export const PIN_FORMS: Record<
  PinMode,
  { title: string; action: string; asksCurrent: boolean; asksNew: boolean }
> = {
  create: { title: 'Définir un code', action: 'Enregistrer', asksCurrent: false, asksNew: true },
  change: { title: 'Modifier le code', action: 'Enregistrer', asksCurrent: true, asksNew: true },
  unlock: { title: 'Code', action: 'Afficher', asksCurrent: true, asksNew: false },
  remove: { title: 'Retirer le code', action: 'Retirer', asksCurrent: true, asksNew: false },
};

/** Returns null on success, else the reason for the refusal. Throws when the lock can't be read or written. */
export async function submitPinForm(lock: AdultLock, mode: PinMode, texts: PinTexts): Promise<string | null> {
  if (PIN_FORMS[mode].asksNew && texts.next !== texts.confirmation) return PIN_MISMATCH;
  // A PIN may have been set elsewhere since the form was offered, and `setPin` would replace it unasked.
  if (mode === 'create' && (await lock.status()).enabled) return PIN_ALREADY_SET;
  return pinMessage(await apply(lock, mode, texts));
}

function apply(lock: AdultLock, mode: PinMode, { current, next }: PinTexts): Promise<PinResult> {
  switch (mode) {
    case 'create':
      return lock.setPin(next);
    case 'change':
      return lock.changePin(current, next);
    case 'unlock':
      return lock.unlock(current);
    case 'remove':
      return lock.clear(current);
  }
}
