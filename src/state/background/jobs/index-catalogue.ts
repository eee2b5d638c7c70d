import { HOUR_MS, orNull, TimerSlot } from '@/core/base';
import { holdsConnection } from '@/core/playback';
import { follow, followPlayer, type Job, stopAll } from '@/state/background/job';

const INDEX_DELAY_MS = 20_000;
const INDEX_EVERY_MS = 6 * HOUR_MS;

/** Builds the index of the semantic search, once the library has stopped changing for a moment. */
export const indexCatalogue: Job = ({ services, player, version, now, timers, logger }) => {
  const { search, cloudSearch } = services;
  const wait = new TimerSlot(timers);
  let lastSuccessAt: number | null = null;

  async function index(): Promise<void> {
    if ((await cloudSearch.index())?.failed === null) lastSuccessAt = now();
  }

  // An index that is there from before answers at once, long before it is brought up to date.
  void orNull(() => cloudSearch.sync(), logger, 'cloud_search_not_linked');

  return stopAll([
    followPlayer(player, (state) => search.setPlaybackActive(holdsConnection(state))),
    () => search.setPlaybackActive(false),
    follow(version, () => {
      wait.cancel();
      if (indexingDue(lastSuccessAt, now())) wait.arm(() => void index(), INDEX_DELAY_MS);
    }),
    () => wait.cancel(),
  ]);
};

function indexingDue(lastSuccessAt: number | null, now: number): boolean {
  return lastSuccessAt === null || now - lastSuccessAt >= INDEX_EVERY_MS;
}
