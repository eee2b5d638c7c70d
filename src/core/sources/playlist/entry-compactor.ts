import { detached } from '@/core/base';
import type { RawEntry } from '@/core/sources/snapshot';

/**
 * A substring of a long string can keep all of it in memory, so entries fresh from the parser hold the whole
 * playlist. The compactor copies an entry's strings, and interns those that repeat.
 */
export function createEntryCompactor(): (entry: RawEntry) => RawEntry {
  const repeated = new Map<string, string>();

  function share(text: string): string {
    const known = repeated.get(text);
    if (known !== undefined) return known;
    const own = detached(text);
    repeated.set(own, own);
    return own;
  }

  return (entry) => {
    const name = detached(entry.name);
    entry.tvgName = entry.tvgName === entry.name ? name : entry.tvgName && detached(entry.tvgName);
    entry.name = name;
    entry.locator = detached(entry.locator);
    entry.logoUrl &&= detached(entry.logoUrl);
    entry.tvgId &&= detached(entry.tvgId);
    entry.group &&= share(entry.group);
    entry.language &&= share(entry.language);
    entry.country &&= share(entry.country);
    for (const field in entry.extra) entry.extra[field] = detached(entry.extra[field] ?? '');
    return entry;
  };
}
