import { forEachSliced, noYield, type TimeSlicer } from '@/core/base';
import type { RawEntry } from '@/core/sources';
import { buildGroupProfiles, type GroupTally, tallyEntry } from './classification/group-profiles';
import { combine, type GroupMajority, majoritySignal } from './classification/language';
import { channelKey, classifyEntry } from './classify-entry';
import type { NormalizedEntry } from './normalized-entry';
import { createSharedReadings } from './shared-readings';

export type NormalizeOptions = { groupMajority?: ReadonlyMap<string, GroupMajority> };

/** From this confidence on, an entry's own language is not weighed against its group's. */
const SURE_LANGUAGE_CONFIDENCE = 0.7;

/** Classifies every entry, in order; those unsure of their language then lean on their group. */
export async function normalizeAll(
  entries: readonly RawEntry[],
  slicer: TimeSlicer = noYield,
): Promise<NormalizedEntry[]> {
  const readings = createSharedReadings();
  const tallies = new Map<string, GroupTally>();
  const normalized: NormalizedEntry[] = [];
  await forEachSliced(entries, slicer, (raw) => {
    const entry = classifyEntry(raw, readings, null);
    normalized.push(entry);
    if (raw.group) tallyEntry(tallies, raw.group, entry.language);
  });

  const majorities = buildGroupProfiles(tallies);
  if (majorities.size === 0) return normalized;
  await forEachSliced(normalized, slicer, (entry) => {
    const majority = entry.raw.group && majorities.get(entry.raw.group);
    if (majority && entry.language.confidence < SURE_LANGUAGE_CONFIDENCE) leanOnGroup(entry, majority);
  });
  return normalized;
}

export function normalizeEntry(raw: RawEntry, { groupMajority }: NormalizeOptions = {}): NormalizedEntry {
  const majority = raw.group ? groupMajority?.get(raw.group) : null;
  return classifyEntry(raw, createSharedReadings(), majority ?? null);
}

function leanOnGroup(entry: NormalizedEntry, majority: GroupMajority): void {
  const signal = majoritySignal(majority);
  if (!signal) return;
  entry.language = combine(entry.language.signals.concat(signal));
  if (entry.kind === 'live') entry.canonicalKey = channelKey(entry.language.language, entry.name);
}
