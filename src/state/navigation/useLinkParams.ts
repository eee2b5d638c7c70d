import { useLocalSearchParams, useNavigation } from 'expo-router';
import { systemTimers } from '@/core/base';

type LinkParams<Name extends string> = Partial<Record<Name, string>> & {
  /** Clears them from the route. A tab stays mounted, and would miss the same link followed twice. */
  onTaken: () => void;
};

/** The route's parameters of these names. One that is given several times counts as missing. */
export function useLinkParams<Name extends string>(...names: Name[]): LinkParams<Name> {
  const params = useLocalSearchParams();
  const navigation = useNavigation<{ setParams(params: object): void }>();
  const texts: Partial<Record<Name, string>> = {};
  for (const name of names) {
    const value = params[name];
    if (typeof value === 'string') texts[name] = value;
  }
  const clear = () => navigation.setParams(Object.fromEntries(names.map((name) => [name, undefined])));
  // When a link starts the app, the router drops a change made while its first screen mounts.
  const onTaken = () => void systemTimers.after(0, clear);
  return { ...texts, onTaken };
}
