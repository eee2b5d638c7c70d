import { type EntryKind, fold, noYield, type TimeSlicer } from '@/core/base';
import { roughlyInKeyOrder, selectByIds, selectInPages, writeInSteps } from '@/core/store/batches';
import { allOf, condition } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { AnswerCache } from '@/core/store/derived/stamps';
import { KeyValueRepository } from '@/core/store/key-value-repository';
import type { EpisodeVariant, Variant } from '@/core/store/library/entry';
import { HEARD_LANGUAGE_CONFIDENCE } from '@/core/store/library/language-status';
import { toVariant, VARIANT_SELECT, type VariantRow } from '@/core/store/library/variant-query';
import { followFilmTitles } from '@/core/store/moves/left-films';
import type { SqlDriver } from '@/core/store/sql-driver';
import { searchEpisodes } from './episode-search';
import { type EpisodeScope, settleEpisodes } from './settle-episodes';
import { FACET_TABLES, WORK_TABLES } from './tables';
import { vodWhere } from './visibility';
import type { FoundWork, VodFilter, VodItem, VodKind, VodListOptions, VodRow } from './work';
import { countAdultWorks, countEpisodes, countWorks, tallyWorks } from './work-counts';
import { findWorks, listWorks } from './work-list';
import { type StoredWork, toVodItem } from './work-row';
import { workWriteSteps } from './work-writes';

/** The catalogue of films and series. */
export class VodRepository {
  private readonly driver: SqlDriver;
  private readonly cache: AnswerCache;
  /** Cached separately from the counts, which grow with every letter of a search. */
  private readonly lists: AnswerCache;

  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer = noYield,
  ) {
    this.driver = database.driver;
    this.cache = new AnswerCache(database.driver);
    this.lists = new AnswerCache(database.driver);
  }

  /** Replaces the works of `rows` and deletes those of the `removed` canonical keys. */
  async apply(
    kind: VodKind,
    rows: readonly VodRow[],
    removed: readonly string[],
    updatedAt: number,
  ): Promise<void> {
    const steps = workWriteSteps(kind, await roughlyInKeyOrder(rows, this.slicer), removed, updatedAt);
    await writeInSteps(this.database, this.slicer, steps);
  }

  list(kind: VodKind, filter: VodFilter, options: VodListOptions = {}): Promise<VodItem[]> {
    return listWorks(this.driver, kind, filter, options);
  }

  /** For the slow lists that suggestions ask for at every refresh. They are read again once a work has changed. */
  rememberedList(kind: VodKind, filter: VodFilter, options: VodListOptions): Promise<VodItem[]> {
    return this.lists.answer(kind, [filter, options], () => this.list(kind, filter, options));
  }

  /** The best works that hold every folded term, and the number of all of them. */
  async search(
    kind: VodKind,
    filter: VodFilter,
    terms: readonly string[],
    limit: number,
    asTyped = false,
  ): Promise<{ found: FoundWork[]; total: number }> {
    const found = await findWorks(this.driver, kind, filter, terms, limit, asTyped);
    if (found.length < limit) return { found, total: found.length };
    return { found, total: (await countWorks(this.driver, kind, filter, terms, asTyped)).items };
  }

  count(kind: VodKind, filter: VodFilter, terms: readonly string[] = []) {
    return this.cache.answer(kind, ['count', filter, terms], () =>
      countWorks(this.driver, kind, filter, terms),
    );
  }

  episodeTotal(filter: VodFilter) {
    return this.cache.answer('series', ['episodes', filter], () => countEpisodes(this.driver, filter));
  }

  /** The adult works that the filter would show if it included them. */
  adultCount(kind: VodKind, filter: VodFilter) {
    return this.cache.answer(kind, ['adult', filter], () => countAdultWorks(this.driver, kind, filter));
  }

  tally(kind: VodKind, filter: VodFilter) {
    return this.cache.answer(kind, ['tally', filter], () => tallyWorks(this.driver, kind, filter));
  }

  async genres(kind: VodKind, filter: VodFilter) {
    return (await this.tally(kind, filter)).genres;
  }

  /**
   * Their ids, the most recently added first: all of them, or those that one source offers. Those that surely are in
   * French all the same only have its subtitles, and aren't worth a read.
   */
  async seriesWithoutLanguages(sourceId?: string): Promise<string[]> {
    const ofSource = `canonical_key IN (SELECT canonical_key FROM entries WHERE source_id = ? AND kind = 'series')`;
    const { sql, params } = allOf(
      condition(`audio_langs = '[]' AND language_confidence < ?`, HEARD_LANGUAGE_CONFIDENCE),
      sourceId !== undefined && condition(ofSource, sourceId),
    );
    const rows = await this.driver.all<{ id: string }>(
      `SELECT id FROM series WHERE ${sql} ORDER BY added_at IS NULL, added_at DESC, title`,
      params,
    );
    return rows.map(({ id }) => id);
  }

  async get(kind: VodKind, id: string): Promise<VodItem | null> {
    return (await this.getMany(kind, [id]))[0] ?? null;
  }

  /** Not in the order of `ids`. */
  async getMany(kind: VodKind, ids: readonly string[]): Promise<VodItem[]> {
    const sqlFor = (marks: string) => `SELECT * FROM ${WORK_TABLES[kind]} WHERE id IN (${marks})`;
    return (await selectByIds<StoredWork>(this.driver, ids, sqlFor)).map((row) => this.item(kind, row));
  }

  /** Those of `ids` that the filter shows, not in their order. */
  async getMatching(kind: VodKind, ids: readonly string[], filter: VodFilter): Promise<VodItem[]> {
    const { sql, params } = vodWhere(filter, 't.');
    const sqlFor = (marks: string) =>
      `SELECT * FROM ${WORK_TABLES[kind]} t WHERE t.id IN (${marks}) AND ${sql}`;
    return (await selectByIds<StoredWork>(this.driver, ids, sqlFor, params)).map((row) =>
      this.item(kind, row),
    );
  }

  /** Those of `ids` that the library has. */
  async knownIds(kind: VodKind, ids: readonly string[]): Promise<Set<string>> {
    const sqlFor = (marks: string) => `SELECT id FROM ${WORK_TABLES[kind]} WHERE id IN (${marks})`;
    return new Set((await selectByIds<{ id: string }>(this.driver, ids, sqlFor)).map(({ id }) => id));
  }

  async adultIds(kind: VodKind, ids: readonly string[]): Promise<Set<string>> {
    const sqlFor = (marks: string) =>
      `SELECT id FROM ${WORK_TABLES[kind]} WHERE id IN (${marks}) AND +adult = 1`;
    return new Set((await selectByIds<{ id: string }>(this.driver, ids, sqlFor)).map(({ id }) => id));
  }

  async canonicalKey(kind: VodKind, id: string): Promise<string | null> {
    const sql = `SELECT canonical_key FROM ${WORK_TABLES[kind]} WHERE id = ?`;
    return (await this.driver.get<{ canonical_key: string }>(sql, [id]))?.canonical_key ?? null;
  }

  async versions(canonicalKey: string, kind: EntryKind): Promise<Variant[]> {
    const sql = `${VARIANT_SELECT} WHERE e.canonical_key = ? AND e.kind = ? ORDER BY e.id`;
    return (await this.driver.all<VariantRow>(sql, [canonicalKey, kind])).map(toVariant);
  }

  /** Those with a season and a number, in that order. */
  async episodes(canonicalKey: string): Promise<EpisodeVariant[]> {
    const rows = await this.driver.all<VariantRow>(
      `${VARIANT_SELECT} WHERE e.canonical_key = ? AND e.kind = 'series-episode' ORDER BY e.season, e.episode, e.id`,
      [canonicalKey],
    );
    return rows
      .map(toVariant)
      .filter((row): row is EpisodeVariant => row.season !== null && row.episode !== null);
  }

  /** The episodes whose own title holds every folded term. */
  searchEpisodes(terms: readonly string[], filter: VodFilter, limit: number) {
    return searchEpisodes(this.driver, terms, filter, limit);
  }

  /** Also makes the work findable by these names, until it is next applied. */
  async setPeople(
    kind: VodKind,
    id: string,
    directors: readonly string[],
    cast: readonly string[],
  ): Promise<void> {
    const names = [...directors, ...cast].map(fold).filter(Boolean).join(' ');
    await this.driver.run(
      `UPDATE ${WORK_TABLES[kind]} SET directors_json = ?, cast_json = ?, search_text = search_text || ? WHERE id = ?`,
      [JSON.stringify(directors), JSON.stringify(cast), names && ` | ${names}`, id],
    );
  }

  async setEpisodeCounts(
    seriesId: string,
    seasonCount: number | null,
    episodeCount: number | null,
  ): Promise<void> {
    const sql = 'UPDATE series SET season_count = ?, episode_count = ? WHERE id = ?';
    await this.driver.run(sql, [seasonCount, episodeCount, seriesId]);
  }

  async markSeriesLoaded(sourceId: string, entryKey: string, at: number): Promise<void> {
    const sql = 'INSERT OR REPLACE INTO series_loaded (source_id, entry_key, loaded_at) VALUES (?, ?, ?)';
    await this.driver.run(sql, [sourceId, entryKey, at]);
  }

  async seriesLoadedAt(sourceId: string, entryKey: string): Promise<number | null> {
    const sql = 'SELECT loaded_at FROM series_loaded WHERE source_id = ? AND entry_key = ?';
    return (await this.driver.get<{ loaded_at: number }>(sql, [sourceId, entryKey]))?.loaded_at ?? null;
  }

  /**
   * Brings a panel's episodes, of one source or of one series, to the key that their series now has, and deletes
   * those whose series is gone. Returns the keys that lost or got some.
   */
  settleEpisodes(scope: EpisodeScope): Promise<string[]> {
    return settleEpisodes(this.database, this.slicer, scope);
  }

  /**
   * To be called once films have come or left, and their rows are built, or once it is known that they don't come.
   * `listedId` is the source whose list has just come: it may be empty.
   */
  followFilmTitles(listedId: string | null = null): Promise<void> {
    return this.database.transaction(async (driver, joined) =>
      followFilmTitles(driver, await new KeyValueRepository(joined).preferences(), listedId),
    );
  }

  /**
   * Works without a date, though their year has begun: an earlier version of the app stored them, or the year was still
   * to come.
   */
  async undatedKeys(currentYear: number): Promise<string[]> {
    const keysOf = (kind: VodKind) =>
      selectInPages(this.driver, this.slicer, {
        sql: `SELECT canonical_key AS key FROM ${FACET_TABLES[kind]}
              WHERE added_at IS NULL AND +year <= ? AND canonical_key > ? ORDER BY canonical_key`,
        params: [currentYear],
        cursorOf: (row: { key: string }) => row.key,
        toItem: (row) => row.key,
      });
    return [...(await keysOf('movie')), ...(await keysOf('series'))];
  }

  /**
   * The keys of the series that a remake or an original of the same title made get their year. Those are left out whose
   * year some source gives to one season of the title's first series: "sr:thecrown:2017", once a list has 2016 and 2017
   * under "sr:thecrown".
   */
  async datedSeriesKeys(): Promise<string[]> {
    const rows = await this.driver.all<{ key: string }>(
      `SELECT canonical_key AS key FROM series WHERE canonical_key GLOB 'sr:*:*' AND NOT EXISTS (
         SELECT 1 FROM entries INDEXED BY entries_canonical
         WHERE entries.canonical_key = substr(series.canonical_key, 1, length(series.canonical_key) - 5)
           AND instr(raw_name, entries.year) > 0
         GROUP BY source_id
         HAVING max(entries.year = substr(series.canonical_key, -4) + 0) AND min(entries.year) < max(entries.year))`,
    );
    return rows.map(({ key }) => key);
  }

  /** The names that sources give these series and their episodes, each with its year, which it may not tell. */
  seriesNames(
    canonicalKeys: readonly string[],
  ): Promise<{ kind: EntryKind; name: string; year: number | null }[]> {
    return selectByIds(
      this.driver,
      canonicalKeys,
      (marks) =>
        `SELECT DISTINCT kind, raw_name AS name, year FROM entries WHERE canonical_key IN (${marks})`,
    );
  }

  /** True when there are entries of films or series, but not a single work built from them. */
  async needsCatalogue(): Promise<boolean> {
    const row = await this.driver.get<{ needed: number }>(
      `SELECT EXISTS (SELECT 1 FROM entries WHERE kind IN ('movie', 'series', 'series-episode'))
         AND NOT EXISTS (SELECT 1 FROM movies) AND NOT EXISTS (SELECT 1 FROM series) AS needed`,
    );
    return row?.needed === 1;
  }

  item(kind: VodKind, row: StoredWork): VodItem {
    return toVodItem(kind, row);
  }
}
