import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@/core/device';
import { fromUtf8, toUtf8 } from '@/core/sync/crypto/bytes';
import { deriveSubkey } from '@/core/sync/crypto/key-derivation';
import { openBlob, type SealedBlob, sealBlob } from '@/core/sync/crypto/sealed-blob';
import { MAX_DEVICE_NAME_CHARS } from '@/core/sync/mailbox/sync-doc';
import { parseSpace, type SyncSpace, spaceText } from '@/core/sync/space/sync-space';

// Two devices only pair when they agree on all five: they must never change.
const SALT = 'tolu/gram/q4';
const LOOKUP_LABEL = 'ivro/pair/lookup';
const KEY_LABEL = 'ivro/pair/seal';
const BUNDLE_PURPOSE = 'ivro/pair/bundle';
const LABEL_PURPOSE = 'ivro/pair/label';

const HEX_KEY = /^[0-9a-f]{64}$/;
const DIGIT_COUNT = 4;

/** The service finds an offer by `lookup`; it never learns the code, nor the key. */
export type PairingKeys = { lookup: string; key: Uint8Array };

/** The space, sealed under the code. */
type PairingBundle = SealedBlob;

/** The joining device's name, sealed under the code. */
type PairingLabel = SealedBlob;

export function derivePairingKeys(code: string): PairingKeys {
  const derive = (label: string) => deriveSubkey(toUtf8(code), label, toUtf8(SALT));
  return { lookup: bytesToHex(derive(LOOKUP_LABEL)), key: derive(KEY_LABEL) };
}

export function sealPairingBundle(space: SyncSpace, code: string): Promise<PairingBundle> {
  return sealText(spaceText(space), code, BUNDLE_PURPOSE);
}

export async function openPairingBundle(bundle: string, code: string): Promise<SyncSpace | null> {
  const space = parseSpace(await openText(bundle, code, BUNDLE_PURPOSE));
  return space && HEX_KEY.test(space.spaceId) && HEX_KEY.test(space.keyHex) ? space : null;
}

export function sealPairingLabel(deviceName: string, code: string): Promise<PairingLabel> {
  return sealText(deviceName.slice(0, MAX_DEVICE_NAME_CHARS), code, LABEL_PURPOSE);
}

export async function openPairingLabel(label: string, code: string): Promise<string | null> {
  return (await openText(label, code, LABEL_PURPOSE))?.slice(0, MAX_DEVICE_NAME_CHARS) ?? null;
}

/** The same on both screens when the label that arrived is the one that was sent. */
export function verificationDigits(label: string): string {
  const head = sha256(toUtf8(label)).subarray(0, 3);
  const value = head.reduce((sum, byte) => sum * 256 + byte, 0);
  return String(value % 10 ** DIGIT_COUNT).padStart(DIGIT_COUNT, '0');
}

function sealText(text: string, code: string, purpose: string): Promise<SealedBlob> {
  return sealBlob(toUtf8(text), derivePairingKeys(code).key, purpose);
}

async function openText(blob: string, code: string, purpose: string): Promise<string | null> {
  const bytes = await openBlob(blob, derivePairingKeys(code).key, purpose);
  return bytes && fromUtf8(bytes);
}
