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

/** Classifies every entry, in order; those with an uncertain language then take their group's into account. */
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
  const results = new Array<Result>(entries.length);
  const unsure = new Map<number, NormalizedEntry>();
  let count = 0;
  await forEachSliced(entries, slicer, (raw) => {
    const place = count++;
    const entry = classifyEntry(raw, readings, null);
    if (raw.group) tallyEntry(tallies, raw.group, entry);
    if (raw.group && entry.language.confidence < SURE_LANGUAGE_CONFIDENCE) unsure.set(place, entry);
    else results[place] = convert(entry);
  });

  const majorities = buildGroupProfiles(tallies);
  await forEachSliced(entries.keys(), slicer, (place) => {
    const entry = unsure.get(place);
    if (!entry) return;
    const majority = majorities.get(entry.raw.group ?? '');
    if (majority) leanOnGroup(entry, majority);
    results[place] = convert(entry);
  });
  return results;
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
