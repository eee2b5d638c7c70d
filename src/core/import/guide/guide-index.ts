/*
 * Gathers the guide channels of all sources into one entry per exact id and finds them again by
 * id, loose id or name key. `add` fills four maps that share the same entry objects, so a name or
 * country learnt later shows through every lookup. `countryOf` then reads an entry's country from
 * its id, or else from its names.
 */
import type { GuideChannel } from '@/core/store';
import { countryOfId, looseId } from './guide-ids';

/** What is known of one guide channel id, over all the sources that declare it. */
export type IndexedGuideChannel = {
  id: string;
  looseId: string;
  idCountry: string | null;
  nameKeys: Set<string>;
  nameCountries: Set<string>;
};

export type NameReaders = {
  nameKey: (displayName: string) => string;
  nameCountry: (displayName: string) => string | null;
};

const NONE: readonly IndexedGuideChannel[] = [];

export class GuideIndex {
  private readonly byId = new Map<string, IndexedGuideChannel>();
  private readonly byLowerCaseId = new Map<string, IndexedGuideChannel>();
  private readonly byLooseId = new Map<string, IndexedGuideChannel[]>();
  private readonly byNameKey = new Map<string, IndexedGuideChannel[]>();

  constructor(private readonly names: NameReaders) {}

  add({ id, displayNames }: Pick<GuideChannel, 'id' | 'displayNames'>): void {
    const channel = this.byId.get(id) ?? this.register(id);
    // Ids that differ only in case have entries of their own but share this slot, where the last
    // one added wins.
    this.byLowerCaseId.set(id.toLowerCase(), channel);
    for (const displayName of displayNames) {
      const country = this.names.nameCountry(displayName);
      if (country) channel.nameCountries.add(country.toUpperCase());
      const key = this.names.nameKey(displayName);
      // Several sources may declare the same name for one id; without this check the channel would
      // be listed twice under that key.
      if (!key || channel.nameKeys.has(key)) continue;
      channel.nameKeys.add(key);
      append(this.byNameKey, key, channel);
    }
  }

  withId(tvgId: string): IndexedGuideChannel | null {
    return this.byLowerCaseId.get(tvgId.toLowerCase()) ?? null;
  }

  withLooseId(tvgId: string): readonly IndexedGuideChannel[] {
    return this.byLooseId.get(looseId(tvgId)) ?? NONE;
  }

  withNameKey(key: string): readonly IndexedGuideChannel[] {
    return this.byNameKey.get(key) ?? NONE;
  }

  private register(id: string): IndexedGuideChannel {
    const channel: IndexedGuideChannel = {
      id,
      looseId: looseId(id),
      idCountry: countryOfId(id),
      nameKeys: new Set(),
      nameCountries: new Set(),
    };
    this.byId.set(id, channel);
    // Channels whose loose id is empty stay out, or they would all be found together.
    if (channel.looseId) append(this.byLooseId, channel.looseId, channel);
    return channel;
  }
}

export function countryOf({ idCountry, nameCountries }: IndexedGuideChannel): string | null {
  // Names decide only when they agree: without an id country, {FR} gives FR, while {FR, BE} gives
  // null.
  if (idCountry || nameCountries.size !== 1) return idCountry;
  const [onlyCountry = null] = nameCountries;
  return onlyCountry;
}

function append<T>(lists: Map<string, T[]>, key: string, item: T): void {
  const list = lists.get(key);
  if (list) list.push(item);
  else lists.set(key, [item]);
}
