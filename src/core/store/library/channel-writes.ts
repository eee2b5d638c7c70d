/*
 * Builds the ordered steps that bring the channels table in line with a rebuild: rows of gone keys
 * are deleted, rebuilt rows are inserted or updated in place, and chosen versions that go by name
 * are looked up again. The lookup joins channels by canonical key, so it has to come after the new
 * rows are written.
 */
import { runByIds, stepsOver, type WriteStep } from '@/core/store/batches';
import { flag } from '@/core/store/columns';
import { followMoves } from '@/core/store/moves/hand-over';
import type { SqlValue } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { ChannelRow } from './channel';
import { findChosenVersions } from './chosen-versions';

/** A rebuilt channel keeps these, and its guide link. */
const LASTING_COLUMNS = ['id', 'canonical_key', 'first_seen_at'];
const REBUILT_COLUMNS = [
  'name',
  'logo_url',
  'category',
  'language',
  'country',
  'number',
  'tvg_ids',
  'variant_count',
  'popularity',
  'adult',
  'search_text',
  'updated_at',
];

const COLUMNS = [...LASTING_COLUMNS, ...REBUILT_COLUMNS];
const INSERT_HEAD = `INSERT INTO channels (${COLUMNS.join(', ')})`;
/**
 * The conflict is on the canonical key, so an existing channel keeps its old id even if the new
 * row brings another.
 */
const UPDATE_TAIL = `ON CONFLICT (canonical_key) DO UPDATE SET
  ${REBUILT_COLUMNS.map((column) => `${column} = excluded.${column}`).join(', ')}`;

export function channelWriteSteps(
  rows: readonly ChannelRow[],
  goneKeys: readonly string[],
  now: number,
): WriteStep[] {
  return [
    ...stepsOver(goneKeys, async (driver, keys) => {
      await followMoves(driver, keys);
      await runByIds(driver, keys, (marks) => `DELETE FROM channels WHERE canonical_key IN (${marks})`);
    }),
    ...stepsOver(rows, (driver, slice) => {
      const values = slice.map((row) => valuesOf(row, now));
      return insertMany(driver, INSERT_HEAD, COLUMNS.length, values, UPDATE_TAIL);
    }),
    findChosenVersions,
  ];
}

/**
 * The values must follow the order of COLUMNS. The first `now` is the first-seen time and counts
 * only for a new key; the last one is the update time.
 */
function valuesOf(row: ChannelRow, now: number): SqlValue[] {
  return [
    row.id,
    row.canonicalKey,
    now,
    row.name,
    row.logoUrl,
    row.category,
    row.language,
    row.country,
    row.number,
    JSON.stringify(row.tvgIds),
    row.variantCount,
    row.popularity,
    flag(row.adult),
    row.searchText,
    now,
  ];
}
