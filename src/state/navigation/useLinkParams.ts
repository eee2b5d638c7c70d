import { router, useLocalSearchParams } from 'expo-router';

type LinkParams<Name extends string> = Partial<Record<Name, string>> & {
  /** Clears them from the route. A tab stays mounted, and would miss the same link followed twice. */
  onTaken: () => void;
};

/** The route's parameters of these names. One that is given several times counts as missing. */
export function useLinkParams<Name extends string>(...names: Name[]): LinkParams<Name> {
  const params = useLocalSearchParams();
  const texts: Partial<Record<Name, string>> = {};
  for (const name of names) {
    const value = params[name];
    if (typeof value === 'string') texts[name] = value;
  }
  const onTaken = () => router.setParams(Object.fromEntries(names.map((name) => [name, undefined])));
  return { ...texts, onTaken };
}
