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
 * read with the adult lock open is dropped as soon as it closes, also on a covered screen, unless `mayBeAdult`
 * clears it.
 */
export function useScreenData<Data>(
  load: (services: IvroServices) => Promise<Data>,
  keys: DependencyList,
  reloadKeys: DependencyList = [],
  mayBeAdult?: (data: Data) => boolean,
): ScreenData<Data> {
  const isUnlocked = useAdultUnlocked();
  const loadWithLock = async (services: IvroServices) => ({
    wasUnlocked: isUnlocked,
    value: await load(services),
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's keys are checked where they are written
  const { data, ...progress } = useSettingsData(loadWithLock, keys, [isUnlocked, ...reloadKeys]);
  const isWithheld = data?.wasUnlocked === true && !isUnlocked && (mayBeAdult?.(data.value) ?? true);
  if (!isWithheld) return { ...progress, data: data?.value };
  return { ...progress, data: undefined, isStale: false, loading: progress.loading || !progress.error };
}

/**
 * `useScreenData` for what names no title: settings, sources, rooms. It stays when the adult lock closes, so
 * that a form or a sheet that depends on it isn't unmounted while in use.
 */
export function useSettingsData<Data>(
  load: (services: IvroServices) => Promise<Data>,
  keys: DependencyList,
  reloadKeys: DependencyList = [],
): ScreenData<Data> {
  const { services, version } = useApp();
  const loadWithKeys = async () => ({ keys, value: await load(services) });
  const allKeys = [services, version, ...keys, ...reloadKeys];
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's keys are checked where they are written
  const { data, ...progress } = useAsync(loadWithKeys, allKeys);
  const isStale = data?.keys.some((key, at) => !Object.is(key, keys[at])) ?? false;
  return { ...progress, data: data?.value, isStale };
}
