import type { ItemCounts, Store } from '@/core/store';

/** The source's own entries, and the channels of the whole library that the preferences keep or hide. */
export async function itemCounts({ kv, library }: Store, sourceId: string): Promise<ItemCounts> {
  const { preferredLanguages, hideOtherLanguages, hideAdult } = await kv.preferences();
  const languages = hideOtherLanguages ? preferredLanguages : null;
  const [entries, all, kept] = await Promise.all([
    library.counts(sourceId),
    library.countChannels({ languages: null, includeAdult: true }),
    library.countChannels({ languages, includeAdult: !hideAdult }),
  ]);
  return { ...entries, kept, hidden: all - kept };
}
