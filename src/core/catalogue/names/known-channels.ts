import { type CategoryId, compactKey } from '@/core/base';
import { KNOWN_CHANNELS } from '@/core/catalogue/tables/known-channels';

export type KnownChannel = Readonly<{
  key: string;
  name: string;
  category: CategoryId;
  /** A rank: 1 is the most popular. */
  popularity: number;
  language: 'fr';
}>;

const WHITE_SPACE = /\s/g;
const FRANCE_3_EDITION = /^(?:f3|fr3|france3)(\D.*)$/;

const CHANNELS_BY_KEY = new Map<string, KnownChannel>();
const ALIASES_BY_KEY = new Map<string, readonly string[]>();
const KEYS_BY_ALIAS = new Map<string, string>();
for (const [popularity, name, category, aliases = []] of KNOWN_CHANNELS) {
  const key = compactKey(name);
  CHANNELS_BY_KEY.set(key, { key, name, category, popularity, language: 'fr' });
  ALIASES_BY_KEY.set(key, aliases);
  for (const alias of aliases) KEYS_BY_ALIAS.set(compactKey(alias), key);
}

export function lookupKnownChannel(name: string): KnownChannel | null {
  return knownChannelOfKey(compactKey(name));
}

/** `lookupKnownChannel` for a caller that already has the name's compact key. */
export function knownChannelOfKey(key: string): KnownChannel | null {
  return CHANNELS_BY_KEY.get(KEYS_BY_ALIAS.get(key) ?? key) ?? null;
}

/** The channel key that an already folded key is an alias of, else that key without its spaces. */
export function resolveAlias(key: string): string {
  const compact = key.replace(WHITE_SPACE, '');
  return KEYS_BY_ALIAS.get(compact) ?? compact;
}

export function aliasesOf(name: string): readonly string[] {
  return ALIASES_BY_KEY.get(resolveAlias(compactKey(name))) ?? [];
}

/** The region in the compact key of a France 3 edition: "alpes" for "france3alpes". */
export function regionalFrance3(key: string): string | null {
  return FRANCE_3_EDITION.exec(key)?.[1] ?? null;
}
