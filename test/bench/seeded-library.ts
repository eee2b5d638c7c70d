/*
 * Fills a store with a large library that comes out the same on each run, since names, languages
 * and figures derive from an index or its hash, and times from one fixed moment. Entries, channels
 * and films built from the same index share a canonical key, which is what ties an entry to its
 * channel or film. `seedLibrary` lays down the whole library; episodes and further guides can be
 * added to it later. Changing a seed string or a count changes the data that the benches search.
 */
import { channelRow, entryRow, newSource, program, vodRow } from '@test/support/store-rows';
import { type AudioVersion, type CategoryId, fold, hash53, stableId } from '@/core/base';
import type { EntryRow, Program, Store, VodRow } from '@/core/store';

export const NOW = Date.UTC(2026, 0, 15, 20);
const HOUR_MS = 3_600_000;
export const ENTRIES_PER_SOURCE = 100_000;

const SOURCES = 5;
const CHANNELS = 50_000;
export const FILMS = 150_000;
const EPISODES = 300_000;
const SERIES_WITH_EPISODES = 15_000;
const GUIDE_CHANNELS = 12_500;
const PROGRAMS_PER_CHANNEL = 80;

/**
 * None of these 25 syllables holds a z, so a search for "zz" finds nothing in the generated words.
 */
const SYLLABLES = 'la le ma mi no pa ré ro sa so ta tu va vi an on ou in cha bri clo dé fan gar ju'.split(
  ' ',
);
/**
 * Repeats are weights: four choices in twelve are French, so about a third of the names get it.
 */
const LANGUAGES = ['fr', 'fr', 'fr', 'fr', 'en', 'en', 'es', 'de', 'it', 'ar', 'pt', 'und'];
const CATEGORIES: CategoryId[] = [
  'generalistes',
  'information',
  'sport',
  'cinema',
  'jeunesse',
  'musique',
  'autres',
];
const FRENCH_VERSIONS: (AudioVersion | null)[] = ['VF', 'VF', 'VFF', 'MULTI', 'VOSTFR', null];
const GENRES =
  'Action Aventure Comédie Drame Horreur Thriller Romance Animation Policier Famille Guerre Western'.split(
    ' ',
  );

/** 500,000 entries of five sources, 50,000 channels, 150,000 films and 1,000,000 programmes. */
export async function seedLibrary(store: Store): Promise<void> {
  // Each source takes the next 100,000 indexes, so no entry index is used twice. One in five is
  // live, which makes 100,000 live entries over 50,000 channels, two for each, as `variantCount`
  // in `seededChannel` says.
  for (let source = 0; source < SOURCES; source++) {
    const id = `src_${source}`;
    await store.sources.insert(newSource(id));
    await store.library.syncEntries(id, seededEntries(id, source * ENTRIES_PER_SOURCE), NOW);
  }
  const channels = Array.from({ length: CHANNELS }, (_, index) => seededChannel(index));
  await store.library.applyChannels(channels, [], NOW);
  // The first 25,000 channels share 12,500 guide channels in pairs: channels 0 and 12,500 both
  // link to guide channel 0.
  await store.library.setEpgLinks(
    channels.slice(0, 2 * GUIDE_CHANNELS).map(({ id }, index) => ({
      channelId: id,
      epgChannelId: guideId(index % GUIDE_CHANNELS),
      method: 'name',
    })),
  );
  await store.vod.apply(
    'movie',
    Array.from({ length: FILMS }, (_, index) => seededFilm(index)),
    [],
    NOW,
  );
  await storeGuide(store, 'src_0', 0, GUIDE_CHANNELS);
}

/** What a panel's 15,000 series hold, as the language job stores them. */
export async function storeEpisodes(store: Store): Promise<void> {
  await store.sources.insert(newSource('episodes'));
  // The index runs through all the series before it comes to the next episode: 0 to 14,999 are the
  // first episodes, 15,000 is the second episode of series 0, and each series ends up with 20.
  const rows = Array.from({ length: EPISODES }, (_, index) =>
    entryRow(`episode${index}`, {
      sourceId: 'episodes',
      kind: 'series-episode',
      canonicalKey: `sr:${index % SERIES_WITH_EPISODES}`,
      season: 1,
      episode: Math.floor(index / SERIES_WITH_EPISODES) + 1,
      contentHash: `${index}`,
      meta: { episodeTitle: words(`episode${index}`, 2) },
    }),
  );
  await store.library.syncEntries('episodes', rows, NOW);
}

/** One entry in five is a channel, the others are films; all come in no order, as in a playlist. */
export function seededEntries(sourceId: string, first: number): EntryRow[] {
  return Array.from({ length: ENTRIES_PER_SOURCE }, (_, offset) => {
    const index = first + offset;
    // The hash scatters the keys, and the content hash derives from the key, so the same index
    // gives the same content hash whenever the rows are made again.
    const entryKey = `m3u_${hash53(`${index}`).toString(36)}`;
    // Both branches number their items without gaps. Index 10 is channel 2; index 7 has two
    // multiples of five below it, 0 and 5, so it is film 5. The remainders start again at channel
    // 0 or film 0 once the indexes run past the last one.
    const fields =
      index % 5 === 0
        ? liveFields((index / 5) % CHANNELS)
        : filmFields((index - Math.ceil(index / 5)) % FILMS);
    return entryRow(entryKey, {
      sourceId,
      locator: `http://tv.example/{{u}}/{{p}}/${index}.ts`,
      logoUrl: `http://img.example/${entryKey}.jpg`,
      contentHash: hash53(entryKey).toString(36),
      ...fields,
    });
  });
}

export async function storeGuide(store: Store, sourceId: string, first: number, channelCount: number) {
  const draft = store.epg.draftGuide(sourceId);
  // `channelCount` has to be a multiple of 25, because each round adds a full batch: 30 would
  // store 50 channels. A batch carries 25 × 80 = 2,000 programmes, and the draft is published
  // after the last one.
  for (let start = first; start < first + channelCount; start += 25) {
    const ids = Array.from({ length: 25 }, (_, offset) => guideId(start + offset));
    const channels = ids.map((id) => ({ id, displayNames: [id], iconUrl: null, streamKey: null }));
    await draft.add(channels, ids.flatMap(seededPrograms));
  }
  await draft.publish();
}

export function guideId(index: number): string {
  return `${hash53(`guide${index}`).toString(36)}.tv`;
}

function seededChannel(index: number) {
  const name = words(`channel${index}`, 2);
  const language = pick(LANGUAGES, `language${index}`);
  // Two channels can draw the same words, so the index at the end is what keeps the key, and the
  // id made from it, unique.
  const canonicalKey = `ch:${language}:${fold(name)}${index}`;
  return channelRow(stableId('ch', canonicalKey), {
    canonicalKey,
    name,
    language,
    logoUrl: `http://img.example/${index}.png`,
    category: pick(CATEGORIES, `category${index}`),
    number: index % 3 === 0 ? index : null,
    popularity: Math.min(index, 1000),
    variantCount: 2,
    adult: index % 50 === 49,
    searchText: fold(name),
  });
}

/**
 * Takes its identity from `seededChannel`, so that the entry carries the very key of the stored
 * channel.
 */
function liveFields(index: number): Partial<EntryRow> {
  const { canonicalKey, name, language } = seededChannel(index);
  return { canonicalKey, rawName: `${name} HD`, displayName: name, language, languageConfidence: 0.7 };
}

export function filmFields(index: number): Partial<EntryRow> {
  const { canonicalKey, title, language, languageConfidence, audioVersion } = filmIdentity(index);
  return {
    kind: 'movie',
    canonicalKey,
    rawName: title,
    displayName: title,
    language,
    languageConfidence,
    audioVersion,
    meta: { rating: 7, addedAt: NOW, genres: ['Drame'] },
  };
}

function filmIdentity(index: number) {
  const title = words(`film${index}`, 3);
  const language = pick(LANGUAGES, `spoken${index}`);
  return {
    title,
    language,
    canonicalKey: `mv:${fold(title)}:${index}`,
    languageConfidence: language === 'und' ? 0 : 0.7,
    audioVersion: language === 'fr' ? pick(FRENCH_VERSIONS, `version${index}`) : null,
  };
}

export function seededFilm(index: number): VodRow {
  const { canonicalKey, title, language } = filmIdentity(index);
  const roll = hash53(canonicalKey);
  // Both picks can fall on the same genre; the set then leaves one.
  const genres = [...new Set([pick(GENRES, `a${index}`), pick(GENRES, `b${index}`)])];
  const credits = words(`credits${index}`, 6);
  // One hash sets several fields: the remainder by 76 gives a year from 1950 to 2025, the one by
  // 101 a rating from 0 to 10 in tenths, and the one by 30,000 an age in hours. Every tenth film
  // has no year and every seventh no rating.
  return vodRow(stableId('mv', canonicalKey), {
    canonicalKey,
    title,
    language,
    genres,
    credits,
    year: index % 10 === 0 ? null : 1950 + (roll % 76),
    rating: index % 7 === 0 ? null : (roll % 101) / 10,
    addedAt: NOW - (roll % 30_000) * HOUR_MS,
    plot: `${credits}. `.repeat(6),
    posterUrl: `http://img.example/${index}.jpg`,
    audioLanguages: language === 'und' ? [] : [language],
    variantCount: 3,
    adult: index % 50 === 49,
    searchText: [title, credits, ...genres].map(fold).join(' | '),
  });
}

function seededPrograms(id: string): Program[] {
  // Guides begin 48 hours before `NOW`, shifted by 0 to 55 minutes in steps of five, so that
  // channels don't all change programme at once. Their 80 slots of an hour reach at least 32 hours
  // past `NOW`.
  const first = NOW - 48 * HOUR_MS + (hash53(id) % 12) * 300_000;
  return Array.from({ length: PROGRAMS_PER_CHANNEL }, (_, slot) => {
    const title = words(`${id}${slot}`, 2);
    const start = first + slot * HOUR_MS;
    return program(id, start, start + HOUR_MS, {
      title,
      description: `${title}. `.repeat(10),
      category: 'Série',
    });
  });
}

export function words(seed: string, count: number): string {
  const word = (position: number) => {
    const roll = hash53(seed, position);
    // Three divisors draw three syllables from one hash. A roll of 1000 gives positions 0, 32 % 25
    // = 7 and 1, hence "larole".
    return [1, 31, 977].map((divisor) => SYLLABLES[Math.floor(roll / divisor) % SYLLABLES.length]).join('');
  };
  return Array.from({ length: count }, (_, position) => word(position)).join(' ');
}

function pick<T>(choices: readonly T[], seed: string): T {
  return choices[hash53(seed) % choices.length] as T;
}
