import type { DependencyList } from 'react';
import type { IvroServices } from '@/core/services';
import { type AsyncState, useAsync } from '@/ui';
import { useApp } from './app-context';
import { useAdultUnlocked } from './useAdultUnlocked';

export type ScreenData<Data> = AsyncState<Data> & {
  /** True while `data` is still the result for other keys. It may be shown, but must not drive an action. */
  isStale: boolean;
};

type ScreenDataOptions<Data> = {
  /** A change among them repeats the same load. */
  reloadOn?: DependencyList;
  /**
   * What was read with the adult lock open is dropped as soon as the lock closes, also on a covered screen. This
   * keeps it: for data that names no adult title, so that a form or a sheet built on it stays open.
   */
  keepWhenLocked?: boolean | ((data: Data) => boolean);
};

/**
 * Loads what a screen shows, and loads it again in place after each `refresh` and when the adult lock opens or
 * closes. `keys` are the values that `load` reads, which the linter checks.
 */
export function useScreenData<Data>(
  load: (services: IvroServices) => Promise<Data>,
  keys: DependencyList,
  { reloadOn = [], keepWhenLocked = false }: ScreenDataOptions<Data> = {},
): ScreenData<Data> {
  const { services, version } = useApp();
  const isUnlocked = useAdultUnlocked();
  const loadWithKeys = async () => ({ keys, wasUnlocked: isUnlocked, value: await load(services) });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's keys are checked where they are written
  const { data: last, ...progress } = useAsync(loadWithKeys, [
    services,
    version,
    isUnlocked,
    ...keys,
    ...reloadOn,
  ]);

  if (!last) return { ...progress, data: undefined, isStale: false };
  const { value, wasUnlocked } = last;
  const isKept = typeof keepWhenLocked === 'function' ? keepWhenLocked(value) : keepWhenLocked;
  if (wasUnlocked && !isUnlocked && !isKept)
    return { ...progress, data: undefined, isStale: false, loading: progress.loading || !progress.error };
  return { ...progress, data: value, isStale: last.keys.some((key, at) => !Object.is(key, keys[at])) };
}
