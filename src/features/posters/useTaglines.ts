import { useEffect, useEffectEvent, useState } from 'react';
import { orNull } from '@/core/base';
import type { CloudAi } from '@/core/cloud';
import type { Poster } from '@/core/vod';
import { useApp, useLogger, useReturnCount } from '@/state';
import { pickForTagline, taglineInput, taglineKey } from './taglines';

type Taglines = ReadonlyMap<string, string>;

const NO_TAGLINES: Taglines = new Map();

/** Taglines by `taglineKey`: the stored ones at once, then those that the cloud adds. */
export function useTaglines(works: readonly Poster[]): Taglines {
  const { cloudAi } = useApp().services;
  const logger = useLogger();
  const [taglines, setTaglines] = useState(NO_TAGLINES);
  const chosen = pickForTagline(works);
  const returns = useReturnCount();
  // A screen that returns to the front asks again, since the AI may have been switched on meanwhile.
  const requestKey = chosen.length > 0 ? [returns, ...chosen.map(taglineKey)].join('|') : null;

  const fetchTaglines = useEffectEvent(async (ai: CloudAi, isWanted: () => boolean) => {
    const stored = await orNull(() => ai.cachedTaglines(chosen.map(taglineKey)), logger, 'taglines_not_read');
    if (!isWanted()) return;
    if (stored?.size) setTaglines(stored);
    const all = await orNull(() => ai.taglines(chosen.map(taglineInput)), logger, 'taglines_not_fetched');
    if (all && isWanted()) setTaglines(all);
  });

  useEffect(() => {
    if (!requestKey) return;
    let isWanted = true;
    void fetchTaglines(cloudAi, () => isWanted);
    return () => {
      isWanted = false;
    };
  }, [cloudAi, requestKey]);

  return taglines;
}

export function useTagline(work: Poster): string | undefined {
  return useTaglines([work]).get(taglineKey(work));
}
