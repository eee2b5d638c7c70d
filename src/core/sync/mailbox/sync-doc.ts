import { isFiniteNumber, isRecord, parseJson } from '@/core/base';
import { fromUtf8, toUtf8 } from '@/core/sync/crypto/bytes';
import type { SealedBlob } from '@/core/sync/crypto/sealed-blob';
import { type SpaceKeys, sealSyncBlob } from '@/core/sync/space/sync-space';
import { compactState, DEFAULT_COMPACT } from '@/core/sync/state/compact-state';
import { parseState, stateJson } from '@/core/sync/state/state-json';
import type { SyncState } from '@/core/sync/state/sync-state';
import { MAX_BLOB_CHARS } from './sync-transport';

export const MAX_DEVICE_NAME_CHARS = 40;

const SYNC_DOC_VERSION = 1;
const MAX_DEVICE_ID_CHARS = 32;
const MAX_SEAL_ATTEMPTS = 5;

/** What a blob of the mailbox holds: a device's changes, or the whole state in place of older blobs. */
export type SyncDoc = { device: { id: string; name: string }; at: number; state: SyncState };

/**
 * A document that is too long drops half of its history and positions at each try; null when it is still too
 * long.
 */
export async function sealDoc(
  kind: 'delta' | 'snapshot',
  { device, at, state }: SyncDoc,
  space: SpaceKeys,
): Promise<SealedBlob | null> {
  let sent = state;
  for (let attempt = 1; attempt <= MAX_SEAL_ATTEMPTS; attempt++) {
    const text = JSON.stringify({ v: SYNC_DOC_VERSION, kind, device, at, state: stateJson(sent) });
    const blob = await sealSyncBlob(toUtf8(text), space);
    if (blob.length <= MAX_BLOB_CHARS) return blob;
    sent = compactState(sent, at, {
      historyLimit: DEFAULT_COMPACT.historyLimit >> attempt,
      progressLimit: DEFAULT_COMPACT.progressLimit >> attempt,
    });
  }
  return null;
}

export function readDoc(bytes: Uint8Array | null): SyncDoc | null {
  const json = bytes && parseJson(fromUtf8(bytes));
  if (!isRecord(json) || json.v !== SYNC_DOC_VERSION || !isRecord(json.device)) return null;
  const { id, name } = json.device;
  if (typeof id !== 'string' || typeof name !== 'string' || !isFiniteNumber(json.at)) return null;
  return {
    device: { id: id.slice(0, MAX_DEVICE_ID_CHARS), name: name.slice(0, MAX_DEVICE_NAME_CHARS) },
    at: json.at,
    state: parseState(json.state),
  };
}
