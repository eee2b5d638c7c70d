/*
 * Checks the derived tables against a slow model that reads the works and their variants and
 * applies the visibility rules in plain code. The main test makes random changes, through the
 * store and through a second connection to the same file, and after each one compares every
 * filter's page and count with the model. The other tests check that unrelated writes leave the
 * stamps alone, and that a migration runs without derived objects and has its changes picked up by
 * the rebuild.
 */
import { openNodeSqlite } from '@test/support/node-sqlite';
import { openTestStore } from '@test/support/store';
import { ANY_WORK, entryRow, FRENCH_WORKS, newSource, vodRow } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { type AudioVersion, hash53 } from '@/core/base';
import { type Store, type Variant, type VodFilter, type VodSort, variantId } from '@/core/store';
import { MIGRATIONS } from '@/core/store/migrations';
import { migrateWithDerivedTables } from './derived-tables';
import { readStamps } from './stamps';

const VERSIONS: AudioVersion[] = ['VFF', 'VF', 'VFQ', 'MULTI', 'VOSTFR', 'VO'];
const FILMS = Array.from({ length: 40 }, (_, index) => `f${index}`);
/**
 * The model's own wording of each sort. `IS NULL` gives 0 or 1, so works without a value come last
 * in both directions.
 */
const ORDERS: Record<VodSort, string> = {
  recent: 'added_at IS NULL, added_at DESC, title_key',
  rating: 'rating IS NULL, rating DESC, title_key',
  year: 'year IS NULL, year DESC, added_at DESC, title_key',
  'year-asc': 'year IS NULL, year ASC, title_key',
  title: 'title_key',
};

/**
 * Choices hash a running counter instead of using real randomness, so a failing run can be
 * repeated. One more call to `pick` shifts all the choices after it.
 */
let rolls = 0;
const pick = <T>(choices: readonly T[]) => choices[hash53(`${rolls++}`) % choices.length] as T;
const coin = () => pick([true, false]);

test('lists and counts equal the plain rule, whatever is written and by whom', async () => {
  using folder = tempFolder();
  const store = await openTestStore(folder.file('ivro.db'));
  // Its writes bypass the store's code, so only the triggers kept in the file can bring the
  // derived tables up to date.
  const outsider = openNodeSqlite(folder.file('ivro.db'));
  const { sources, library, vod, database } = store;
  const filters = [FRENCH_WORKS, ANY_WORK, ...Array.from({ length: 12 }, randomFilter)];
  // Syncing is listed twice to be picked twice as often. The last change is undone by its own
  // rollback, so the derived rows and stamps must come back with the films.
  const changes: ((source: string) => Promise<unknown>)[] = [
    (source) => library.syncEntries(source, randomEntries(source), 1),
    (source) => library.syncEntries(source, randomEntries(source), 1),
    (source) => sources.setEnabled(source, coin()),
    (source) => sources.remove(source),
    () => vod.apply('movie', FILMS.filter(coin).map(randomFilm), [`mv:${pick(FILMS)}`], 1),
    () => vod.setPeople('movie', pick(FILMS), ['Varda'], []),
    (source) => outsider.run('DELETE FROM sources WHERE id = ?', [source]),
    (source) => outsider.run(`UPDATE entries SET audio_version = 'VF' WHERE source_id = ?`, [source]),
    () => outsider.run('UPDATE movies SET adult = 1 - adult WHERE rating = 1'),
    () => database.write((driver) => driver.exec('BEGIN; DELETE FROM movies; ROLLBACK')),
  ];
  await vod.apply('movie', FILMS.map(randomFilm), [], 1);
  for (let round = 0; round < 60; round++) {
    const source = pick(['a', 'b']);
    // An earlier round may have removed the source, and the change needs one to act on.
    if (!(await sources.get(source))) await sources.insert(newSource(source));
    await pick(changes)(source);
    // The filters stay the same through all 60 rounds, so an answer remembered from an earlier
    // round and no longer true would show up here.
    for (const filter of filters) {
      const page = {
        sort: pick(Object.keys(ORDERS) as VodSort[]),
        limit: pick([1, 2, 60]),
        offset: pick([0, 1]),
      };
      const visible = await plainlyVisible(store, filter, page.sort);
      expect((await vod.list('movie', filter, page)).map(({ movie }) => movie?.id)).toEqual(
        visible.slice(page.offset, page.offset + page.limit),
      );
      expect((await vod.count('movie', filter)).items).toBe(visible.length);
    }
  }
  await outsider.close();
  await store.close();
}, 30_000);

test('what examining a film notes beside its languages has nothing counted again', async () => {
  const { sources, library, vod, database } = await openTestStore();
  await sources.insert(newSource('a'));
  await library.syncEntries('a', [entryRow('v', { kind: 'movie', canonicalKey: 'mv:film' })], 1);
  await vod.apply('movie', [vodRow('film')], [], 1);
  const before = await readStamps(database.driver);
  // This writes none of the columns that the entry trigger watches, so no summary is blanked and
  // no stamp moves.
  await library.markExamined(variantId('a', 'v'));
  expect(await readStamps(database.driver)).toBe(before);
});

test('a later migration meets no derived table or trigger, and what it changes is listed', async () => {
  const store = await openTestStore();
  await store.vod.apply('movie', [vodRow('film')], [], 1);
  // SQLite refuses to drop a column that a trigger or index still uses. The update runs while no
  // trigger is there to copy it, so the new text reaches the lists through the rebuild alone.
  const sql = `ALTER TABLE programs DROP COLUMN search_text; ALTER TABLE programs ADD COLUMN search_text TEXT;
               UPDATE movies SET search_text = 'renamed';`;
  await migrateWithDerivedTables(store.database.driver, [
    ...MIGRATIONS,
    { version: 999, name: 'later', sql },
  ]);
  expect(await store.vod.list('movie', ANY_WORK, { terms: ['renamed'] })).toHaveLength(1);
});

async function plainlyVisible({ database, library }: Store, filter: VodFilter, sort: VodSort) {
  const { preferredLanguages: preferred, audioVersionOrder: order } = filter;
  const films = await database.driver.all<{ id: string; adult: number }>(
    `SELECT id, adult FROM movies ORDER BY ${ORDERS[sort]}, canonical_key`,
  );
  // Quebec French is also taken when either other French dub is: the order ['VF'] takes VF and
  // VFQ, but not VFF.
  const takes = (version: AudioVersion) =>
    (order.includes(version) && (version !== 'VOSTFR' || filter.includeVostfr)) ||
    (version === 'VFQ' && (order.includes('VF') || order.includes('VFF')));
  const variants = await library.variantsForKeys(FILMS.map((id) => `mv:${id}`));
  const suits = ({ language, languageConfidence, audioVersion }: Variant) => {
    const isDecided = language !== 'und' && languageConfidence >= 0.3;
    const isOriginal = audioVersion === null || audioVersion === 'VO';
    const isUntagged = isOriginal && !isDecided;
    if (filter.onlyUntagged) return isUntagged;
    // A dub tagged VF whose language is surely English counts as English. With French it is left
    // to `takes`, which looks at the kind of dub.
    const isHeard = isDecided && audioVersion !== 'VOSTFR' && (isOriginal || language !== 'fr');
    if (isHeard) return preferred.includes(language);
    // An original version that gets here has no decided language, since a decided one was heard
    // above. That is why `showUntagged` settles it.
    return preferred.includes('fr') && (isOriginal ? filter.showUntagged : takes(audioVersion));
  };
  const speaks = (id: string) =>
    variants.some((variant) => variant.canonicalKey === `mv:${id}` && suits(variant));
  return films
    .filter(({ id, adult }) => (filter.includeAdult || !adult) && (!filter.hideOtherLanguages || speaks(id)))
    .map(({ id }) => id);
}

function randomFilter(): VodFilter {
  // `hideOtherLanguages` stays true because the model ignores the language choices without it.
  return {
    preferredLanguages: pick([[], ['fr'], ['fr'], ['en'], ['en', 'fr']]),
    hideOtherLanguages: true,
    includeVostfr: coin(),
    includeAdult: coin(),
    audioVersionOrder: VERSIONS.filter(coin),
    showUntagged: coin(),
    onlyUntagged: coin() && coin(),
  };
}

function randomEntries(sourceId: string) {
  // The film is picked apart from the entry's own key, so some films get several entries and
  // others none.
  return FILMS.filter(() => coin() || coin()).map((key) =>
    entryRow(key, {
      sourceId,
      kind: 'movie',
      canonicalKey: `mv:${pick(FILMS)}`,
      language: pick(['fr', 'fr', 'en', 'de', 'und']),
      languageConfidence: pick([0.2, 0.3, 0.9]),
      audioVersion: pick([null, null, ...VERSIONS]),
    }),
  );
}

/**
 * So few titles and values make ties frequent, which puts the later sort columns and the final
 * `canonical_key` to the test.
 */
function randomFilm(id: string) {
  const value = () => pick([null, 1, 2, 3]);
  return vodRow(id, {
    title: pick(['A', 'B', 'É']),
    year: value(),
    rating: value(),
    addedAt: value(),
    adult: coin() && coin(),
  });
}
