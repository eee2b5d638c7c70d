import type { DependencyList } from 'react';
import type { IvroServices } from '@/core/services';
import { type AsyncState, useAsync } from '@/ui';
import { useApp } from './app-context';
import { useAdultUnlocked } from './useAdultUnlocked';

export type ScreenData<Data> = AsyncState<Data> & {
  /** True while `data` is still the result for other keys. It may be shown, but must not drive an action. */
  isStale: boolean;
};

/**
 * Loads what a screen shows, and loads it again in place after each `refresh`. `keys` are the values that
 * `load` reads, which the linter checks; a change among `reloadKeys` only repeats the same load. What was
 * read with the adult lock open is dropped as soon as it closes, also on a covered screen.
 */
export function useScreenData<Data>(
  load: (services: IvroServices) => Promise<Data>,
  keys: DependencyList,
  reloadKeys: DependencyList = [],
): ScreenData<Data> {
  const { services, version } = useApp();
  const isUnlocked = useAdultUnlocked();
  const loadWithKeys = async () => ({ keys, wasUnlocked: isUnlocked, value: await load(services) });
  const allKeys = [services, version, isUnlocked, ...keys, ...reloadKeys];
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's keys are checked where they are written
  const { data: loaded, ...progress } = useAsync(loadWithKeys, allKeys);
  const isWithheld = loaded?.wasUnlocked === true && !isUnlocked;
  const data = isWithheld ? undefined : loaded;
  const isStale = data?.keys.some((key, at) => !Object.is(key, keys[at])) ?? false;
  const loading = progress.loading || (isWithheld && !progress.error);
  return { ...progress, loading, data: data?.value, isStale };
}
