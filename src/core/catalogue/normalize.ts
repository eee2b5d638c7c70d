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
export function normalizeAll(
  entries: readonly RawEntry[],
  slicer: TimeSlicer = noYield,
): Promise<NormalizedEntry[]> {
  return normalizeInto(entries, slicer, (entry) => entry);
}

/** The same, keeping only what `convert` makes of each entry: an analysis is many times the size of a row. */
export async function normalizeInto<Result>(
  entries: readonly RawEntry[],
  slicer: TimeSlicer,
  convert: (entry: NormalizedEntry) => Result,
): Promise<Result[]> {
  const readings = createSharedReadings();
  const tallies = new Map<string, GroupTally>();
  const firstPass: ({ result: Result } | { unsure: NormalizedEntry; group: string })[] = [];
  await forEachSliced(entries, slicer, (raw) => {
    const { group } = raw;
    const entry = classifyEntry(raw, readings, null);
    if (group) tallyEntry(tallies, group, entry.language);
    const mayLean = group && entry.language.confidence < SURE_LANGUAGE_CONFIDENCE;
    firstPass.push(mayLean ? { unsure: entry, group } : { result: convert(entry) });
  });

  const majorities = buildGroupProfiles(tallies);
  const results: Result[] = [];
  await forEachSliced(firstPass, slicer, (first) => {
    results.push(
      'result' in first ? first.result : convert(leanOnGroup(first.unsure, majorities.get(first.group))),
    );
  });
  return results;
}

export function normalizeEntry(raw: RawEntry, { groupMajority }: NormalizeOptions = {}): NormalizedEntry {
  const majority = raw.group ? groupMajority?.get(raw.group) : null;
  return classifyEntry(raw, createSharedReadings(), majority ?? null);
}

function leanOnGroup(entry: NormalizedEntry, majority: GroupMajority | undefined): NormalizedEntry {
  const signal = majority && majoritySignal(majority);
  if (!signal) return entry;
  entry.language = combine(entry.language.signals.concat(signal));
  if (entry.kind === 'live') entry.canonicalKey = channelKey(entry.language.language, entry.name);
  return entry;
}
