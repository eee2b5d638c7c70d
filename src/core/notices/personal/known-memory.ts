import { isRecord, isTextList } from '@/core/base';

/** What earlier passes saw: episode keys by series id, or title ids by interest id. */
export type KnownMemory = ReadonlyMap<string, readonly string[]>;

export type Diff<Found> = { found: Found[]; known: KnownMemory };

export function knownMemoryFrom(stored: unknown): KnownMemory {
  const members = Object.entries(isRecord(stored) ? stored : {});
  return new Map(members.filter((member): member is [string, string[]] => isTextList(member[1])));
}
