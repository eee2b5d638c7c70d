/*
 * Keeps the live screen's category, mode and languages in two layers: what the session read gave,
 * and what the user has chosen since. The choices are spread last, so a read that ends late can't
 * undo them. A choice changes the screen without waiting for its save, and a failed save is logged
 * but not rolled back.
 */
import { useEffect, useState } from 'react';
import type { GuideFilter, LiveSession } from '@/core/library';
import { useApp, useLogger } from '@/state';

export type LiveMode = LiveSession['liveMode'];

type Choices = { category: GuideFilter; mode: LiveMode; languages: readonly string[] };

export type LiveChoices = Choices & {
  /** False until the category is known: the stored one, or the user's. */
  isReady: boolean;
  chooseCategory(category: GuideFilter): void;
  chooseMode(mode: LiveMode): void;
  chooseLanguages(languages: readonly string[]): void;
};

const DEFAULTS: Choices = { category: 'all', mode: 'discover', languages: [] };

/** What the live screen shows. It opens where the user left it, and each choice is saved at once. */
export function useLiveSession(): LiveChoices {
  const { services } = useApp();
  const logger = useLogger();
  // Null until the read settles. A failed read puts `DEFAULTS` here, so that `isReady` still turns
  // true.
  const [stored, setStored] = useState<Choices | null>(null);
  const [chosen, setChosen] = useState<Partial<Choices>>({});

  useEffect(() => {
    services.library.session().then(
      ({ category, liveMode, liveLanguages }) =>
        setStored({ category, mode: liveMode, languages: liveLanguages }),
      (error: unknown) => {
        logger.warn('live_session_not_read', { error });
        setStored(DEFAULTS);
      },
    );
  }, [services, logger]);

  const choose = (choice: Partial<Choices>, patch: Partial<LiveSession>) => {
    setChosen((earlier) => ({ ...earlier, ...choice }));
    services.library
      .saveSession(patch)
      .catch((error: unknown) => logger.warn('live_session_not_saved', { error }));
  };

  return {
    ...(stored ?? DEFAULTS),
    ...chosen,
    isReady: stored !== null || chosen.category !== undefined,
    // Favourites and adultes are shown now but stored as 'all', so the next opening doesn't start
    // on them.
    chooseCategory: (category) =>
      choose(
        { category },
        { category: category === 'favorites' || category === 'adultes' ? 'all' : category },
      ),
    chooseMode: (mode) => choose({ mode }, { liveMode: mode }),
    chooseLanguages: (languages) => choose({ languages }, { liveLanguages: languages }),
  };
}
