/*
 * Loads the salon's scenes from five sources at once and polls for newer ones. A source that fails
 * counts as empty, so it costs its own items and not the whole list. The scores and the news also
 * get a time budget, with an empty list to fall back on.
 */
import { type Logger, orNull, systemClock, withBudget } from '@/core/base';
import type { NewsStory } from '@/core/cloud';
import { buildSalonScenes, SALON_REFRESH_MS, type SalonScene } from '@/core/notices';
import type { IvroServices } from '@/core/services';
import { usePolled } from '@/features/matches';
import { useApp, useLogger } from '@/state';

export type Scene = SalonScene<NewsStory>;

/**
 * The wait after a load without scenes, in place of the usual refresh delay.
 */
const EMPTY_RETRY_MS = 15_000;
const NETWORK_BUDGET_MS = 4000;
const AMOUNTS = { onAir: 24, matches: 8, stories: 6, films: 6 };

/** Undefined until the first load has ended. */
export function useSalonScenes(): Scene[] | undefined {
  const { services, version } = useApp();
  const logger = useLogger();
  return usePolled<Scene[]>(
    () => loadScenes(services, logger),
    (scenes) => (scenes?.length ? SALON_REFRESH_MS : EMPTY_RETRY_MS),
    String(version),
  );
}

async function loadScenes(services: IvroServices, logger: Logger): Promise<Scene[]> {
  const { interests, library, sports, news, vod } = services;
  const orNone = async <Item>(ask: () => Promise<Item[]>) =>
    (await orNull(ask, logger, 'salon_source_failed')) ?? [];
  const inTime = <Item>(ask: () => Promise<Item[]>) => withBudget(orNone(ask), NETWORK_BUDGET_MS, []);

  // The names on the left follow the order of the requests below; move both together.
  const [wanted, onAir, matches, stories, films] = await Promise.all([
    orNone(async () => (await interests.home()).live),
    orNone(() => library.onAirForYou({ limit: AMOUNTS.onAir })),
    inTime(() => sports.todayBoard({ limit: AMOUNTS.matches })),
    inTime(() => news.headlines(AMOUNTS.stories)),
    orNone(() => vod.spotlights(undefined, AMOUNTS.films)),
  ]);
  return buildSalonScenes({ now: systemClock(), wanted, onAir, matches, stories, films });
}
