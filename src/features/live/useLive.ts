import { startTransition, useEffect, useEffectEvent, useState } from 'react';
import type { GuideFilter } from '@/core/library';
import { type ScreenData, useAdultUnlocked, useScreenData } from '@/state';
import { stillOffered } from './language-rules';
import { isAdultClosed, type LiveHeaderData, readHeader } from './live-header';
import { type LiveChoices, useLiveSession } from './useLiveSession';

export type LiveState = LiveChoices & {
  header: ScreenData<LiveHeaderData | null>;
  showsRails: boolean;
  /** To call once the on-air rail has its answer, or has failed. */
  releaseHeader(): void;
};

/** The user's choices, kept within what the library still offers. */
export function useLive(): LiveState {
  const choices = useLiveSession();
  const { isReady, mode, languages } = choices;
  const isRailsView = (category: GuideFilter) => isReady && mode === 'discover' && category === 'all';
  const isUnlocked = useAdultUnlocked();

  // The header counts every channel several times over. When the screen opens on the rails, the first
  // cards come before that.
  const [mayReadHeader, setMayReadHeader] = useState(false);
  if (!mayReadHeader && isReady && !isRailsView(choices.category)) setMayReadHeader(true);
  const header = useScreenData(
    async ({ library }) => (mayReadHeader ? readHeader(library, languages) : null),
    [mayReadHeader, languages],
    { keepWhenLocked: true },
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

  const category = leavesAdult ? 'all' : choices.category;
  return {
    ...choices,
    category,
    header,
    showsRails: isRailsView(category),
    releaseHeader: () => startTransition(() => setMayReadHeader(true)),
  };
}
