import { forEachSliced, type TimeSlicer } from '@/core/base';
import type { RawEntry } from '@/core/sources';

const ENTRIES_PER_BATCH = 4000;

/**
 * Cuts a source's entries into batches that normalise as the whole list would: an entry only depends on its
 * own group, and no group is split. All at once, 100,000 analyses would fill hundreds of MB.
 */
export async function groupBatches<Entry extends Pick<RawEntry, 'key' | 'group'>>(
  entries: readonly Entry[],
  slicer: TimeSlicer,
  batchSize = ENTRIES_PER_BATCH,
): Promise<Entry[][]> {
  const keys = new Set<string>();
  const groups = new Map<string | number, Entry[]>();
  await forEachSliced(entries, slicer, (entry) => {
    // The first entry of a key wins: a repeat must not overtake it in a group that comes earlier.
    if (keys.has(entry.key)) return;
    keys.add(entry.key);
    // Entries without a group depend on no others and may be split anywhere.
    const name = entry.group || Math.floor(keys.size / batchSize);
    const group = groups.get(name);
    if (group) group.push(entry);
    else groups.set(name, [entry]);
  });

  const batches: Entry[][] = [];
  for (const group of groups.values()) {
    const open = batches.at(-1);
    if (open && open.length + group.length <= batchSize) open.push(...group);
    else batches.push(group);
  }
  return batches;
}
