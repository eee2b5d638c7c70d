import { chunk, DAY_MS, isRecord, type TimeSlicer } from '@/core/base';
import { bytesToHex } from '@/core/device';
import type { RawEntry } from '@/core/sources';
import type { KeyValueRepository } from '@/core/store';

// Even a list that never changes is analysed again now and then, so that better rules reach it.
const ANALYSIS_MAX_AGE_MS = 7 * DAY_MS;
const ENTRIES_PER_DIGEST = 100;

/** What the next merge of a source has to know. */
export type MergeNote =
  /** The source is or was a playlist, and now comes from elsewhere: no stored entry may stay unlisted. */
  | { state: 'moved' }
  /** The stored entries are exactly what the list with this fingerprint gives. */
  | { state: 'merged'; fingerprint: string; entryCount: number; at: number };

export async function readMergeNote(kv: KeyValueRepository, sourceId: string): Promise<MergeNote | null> {
  const stored = await kv.get(noteKey(sourceId));
  return isRecord(stored) ? (stored as MergeNote) : null;
}

export async function saveMergeNote(kv: KeyValueRepository, sourceId: string, note: MergeNote | null) {
  await (note ? kv.set(noteKey(sourceId), note) : kv.delete(noteKey(sourceId)));
}

/** The number of stored entries when this same list was merged recently, else null. */
export function alreadyMergedCount(note: MergeNote | null, fingerprint: string, now: number): number | null {
  if (note?.state !== 'merged' || note.fingerprint !== fingerprint) return null;
  return Math.abs(now - note.at) < ANALYSIS_MAX_AGE_MS ? note.entryCount : null;
}

/** SHA-256 because it is native: a hash written in script costs seconds on a phone. */
export async function fingerprintOf(
  entries: readonly RawEntry[],
  slicer: TimeSlicer,
  appVersion = '',
): Promise<string> {
  const encoder = new TextEncoder();
  const digests = [appVersion];
  const digestOf = async (text: string) =>
    bytesToHex(new Uint8Array(await crypto.subtle.digest('SHA-256', encoder.encode(text))));
  for (const slice of chunk(entries, ENTRIES_PER_DIGEST)) {
    digests.push(await digestOf(JSON.stringify(slice.map(Object.values))));
    await slicer.maybeYield();
  }
  return digestOf(digests.join());
}

function noteKey(sourceId: string): string {
  return `import.merge:${sourceId}`;
}
