import type { RawEntry } from '@/core/sources/snapshot';

/**
 * A text cut out of a longer one can keep all of it in memory, so entries fresh from the parser hold the
 * whole playlist. The compactor gives an entry texts of its own, and shares those that repeat.
 */
export function createEntryCompactor(): (entry: RawEntry) => RawEntry {
  const repeated = new Map<string, string>();

  function share(text: string): string {
    const known = repeated.get(text);
    if (known !== undefined) return known;
    const own = copy(text);
    repeated.set(own, own);
    return own;
  }

  return (entry) => {
    const name = copy(entry.name);
    entry.tvgName = entry.tvgName === entry.name ? name : entry.tvgName && copy(entry.tvgName);
    entry.name = name;
    entry.locator = copy(entry.locator);
    entry.logoUrl &&= copy(entry.logoUrl);
    entry.tvgId &&= copy(entry.tvgId);
    entry.group &&= share(entry.group);
    entry.language &&= share(entry.language);
    entry.country &&= share(entry.country);
    for (const field in entry.extra) entry.extra[field] = copy(entry.extra[field] ?? '');
    return entry;
  };
}

// Unlike joining or slicing, this always makes a new text, at one byte a character where that will do.
function copy(text: string): string {
  return JSON.parse(JSON.stringify(text));
}
