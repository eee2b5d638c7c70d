import { useEffect, useEffectEvent } from 'react';
import { type ScreenData, useAdultUnlocked, useScreenData } from '@/state';
import { stillOffered } from './language-rules';
import { isAdultClosed, type LiveHeaderData, readHeader } from './live-header';
import { type LiveChoices, useLiveSession } from './useLiveSession';

export type LiveState = LiveChoices & { header: ScreenData<LiveHeaderData | null> };

/** The user's choices, kept within what the library still offers. */
export function useLive(): LiveState {
  const choices = useLiveSession();
  const { isReady, languages } = choices;
  const isUnlocked = useAdultUnlocked();
  const header = useScreenData(
    async ({ library }) => (isReady ? readHeader(library, languages) : null),
    [isReady, languages],
  );
  const current = header.isStale ? null : header.data;
  const leavesAdult = choices.category === 'adultes' && isAdultClosed(current?.chips, isUnlocked);

  const dropVanished = useEffectEvent(({ offered }: LiveHeaderData) => {
    const kept = stillOffered(languages, offered);
    if (kept.length < languages.length) choices.chooseLanguages(kept);
  });
  useEffect(() => {
    if (current) dropVanished(current);
  }, [current]);

  const showAll = useEffectEvent(() => choices.chooseCategory('all'));
  useEffect(() => {
    if (leavesAdult) showAll();
  }, [leavesAdult]);

  return { ...choices, category: leavesAdult ? 'all' : choices.category, header };
}
