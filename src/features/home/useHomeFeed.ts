import { useAdultUnlocked } from '@/features/adult';
import { useScreenData } from '@/state';
import { useStable } from '@/ui';

/** The last feed stays through a reload, unless the adult lock has closed since: it may hold adult titles. */
export function useHomeFeed() {
  const isUnlocked = useAdultUnlocked();
  const { data, loading, error, reload } = useScreenData(
    async ({ home }) => ({ feed: await home.home(), wasUnlocked: isUnlocked }),
    [isUnlocked],
  );
  const feed = useStable(data?.wasUnlocked && !isUnlocked ? undefined : data?.feed);
  return { feed, loading, error, reload };
}
