/*
 * Builds the steps that bring the film or series table up to date after an import, for a caller to
 * run. Keys that are gone are first followed to where they moved and then deleted, while current
 * rows are deleted by canonical key and inserted anew. The column maps decide both the column list
 * and the values of the insertion, and the genre table is kept in line with the works.
 */
import { type AudioVersion, searchForm } from '@/core/base';
import { runByIds, stepsOver, type WriteStep } from '@/core/store/batches';
import { flag } from '@/core/store/columns';
import { followMoves } from '@/core/store/moves/hand-over';
import { noteLeftFilms } from '@/core/store/moves/left-films';
import { forgetSplits } from '@/core/store/moves/split-series';
import type { SqlDriver, SqlValue } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import { WORK_TABLES } from './tables';
import type { VodKind, VodRow } from './work';

const WORKS_PER_STEP = 200;
const FRENCH_VERSIONS: readonly AudioVersion[] = ['VFF', 'VF', 'VFQ'];

/**
 * Each column is paired with the function that computes its value, so a new column needs a single
 * line in these maps.
 */
type Columns = Record<string, (row: VodRow, updatedAt: number) => SqlValue>;

const SHARED_COLUMNS: Columns = {
  id: (row) => row.id,
  canonical_key: (row) => row.canonicalKey,
  title: (row) => row.title,
  title_key: (row) => searchForm(row.title),
  year: (row) => row.year,
  poster_url: (row) => row.posterUrl,
  backdrop_url: (row) => row.backdropUrl,
  plot: (row) => row.plot,
  credits: (row) => row.credits,
  language: (row) => row.language,
  language_confidence: (row) => row.languageConfidence,
  audio_versions: (row) => JSON.stringify(row.audioVersions),
  // The versions are also stored as separate flags: `["VFQ", "VOSTFR"]` sets `french`, `vostfr`
  // and `marked`, while an empty list sets none of the three.
  french: (row) => flag(row.audioVersions.some((version) => FRENCH_VERSIONS.includes(version))),
  vostfr: (row) => flag(row.audioVersions.includes('VOSTFR')),
  marked: (row) => flag(row.audioVersions.length > 0),
  audio_langs: (row) => JSON.stringify(row.audioLanguages),
  genres_json: (row) => JSON.stringify(row.genres),
  rating: (row) => row.rating,
  added_at: (row) => row.addedAt,
  variant_count: (row) => row.variantCount,
  adult: (row) => flag(row.adult),
  search_text: (row) => row.searchText,
  updated_at: (_, updatedAt) => updatedAt,
  // The field is absent when there is no name, but the column still gets an array, `[]`, which
  // `toWork` reads back as absent.
  directors_json: (row) => JSON.stringify(row.directors ?? []),
  cast_json: (row) => JSON.stringify(row.cast ?? []),
};

const COLUMNS: Record<VodKind, Columns> = {
  movie: { ...SHARED_COLUMNS, duration_ms: (row) => row.durationMs },
  series: {
    ...SHARED_COLUMNS,
    season_count: (row) => row.seasonCount,
    episode_count: (row) => row.episodeCount,
  },
};

/** A work is deleted and inserted again within one step, so it is never missing or half replaced. */
export function workWriteSteps(
  kind: VodKind,
  rows: readonly VodRow[],
  removedKeys: readonly string[],
  updatedAt: number,
): WriteStep[] {
  const replace = async (driver: SqlDriver, slice: VodRow[]) => {
    // Deletion goes by canonical key, not by id, so a former row of the same key goes away even if
    // its id differs.
    await deleteWorks(
      driver,
      kind,
      slice.map(({ canonicalKey }) => canonicalKey),
    );
    await insertWorks(driver, kind, slice, updatedAt);
    if (kind === 'series')
      await forgetSplits(
        driver,
        slice.map(({ id }) => id),
      );
  };
  const remove = async (driver: SqlDriver, keys: string[]) => {
    // The moves are followed before the deletion, while the works are still in their table. What
    // this returns is noted for films only.
    const left = await followMoves(driver, keys);
    if (kind === 'movie') await noteLeftFilms(driver, left);
    await deleteWorks(driver, kind, keys);
  };
  return [...stepsOver(removedKeys, remove, WORKS_PER_STEP), ...stepsOver(rows, replace, WORKS_PER_STEP)];
}

async function deleteWorks(driver: SqlDriver, kind: VodKind, keys: readonly string[]): Promise<void> {
  const works = (marks: string) => `FROM ${WORK_TABLES[kind]} WHERE canonical_key IN (${marks})`;
  // Genres go first, because their ids are looked up through the works that the next statement
  // deletes. In the other order the subquery would find nothing and the genres would stay behind.
  // SQLite refuses the statement if the named index cannot serve it.
  await runByIds(
    driver,
    keys,
    (marks) =>
      `DELETE FROM vod_genres INDEXED BY vod_genres_item WHERE item_id IN (SELECT id ${works(marks)}) AND item_type = ?`,
    [kind],
  );
  await runByIds(driver, keys, (marks) => `DELETE ${works(marks)}`);
}

async function insertWorks(
  driver: SqlDriver,
  kind: VodKind,
  rows: readonly VodRow[],
  updatedAt: number,
): Promise<void> {
  // Keys and values of one object come in the same order, which keeps each value under its own
  // column.
  const names = Object.keys(COLUMNS[kind]);
  const readers = Object.values(COLUMNS[kind]);
  const values = rows.map((row) => readers.map((read) => read(row, updatedAt)));
  await insertMany(driver, `INSERT INTO ${WORK_TABLES[kind]} (${names.join(', ')})`, names.length, values);

  // A work with two genres gives two rows here, and one without genres gives none. A row that
  // breaks a uniqueness constraint is skipped instead of failing the step.
  const genres = rows.flatMap(({ id, genres }) => genres.map((genre) => [kind, id, genre]));
  await insertMany(driver, 'INSERT OR IGNORE INTO vod_genres (item_type, item_id, genre)', 3, genres);
}
