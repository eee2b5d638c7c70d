/*
 * Stores what is known of the languages of film entries, and finds the films that still need work.
 * Tracks and header probes have tables of their own, while the entry holds its classification and
 * an examined flag. A film with tracks is not offered for another header read, and a recent probe
 * can hold it back too, so forgetting a file has to clear all of these together. Walks over many
 * entries go in pages or stretches under a time slicer.
 */
import { oneOf, type TimeSlicer } from '@/core/base';
import { forEachStretch, runByIds, selectInPages, stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, anyOf, condition, isAmong, startsWith } from '@/core/store/conditions';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type {
  ClassificationUpdate,
  HeaderProbe,
  HeaderProbeCandidate,
  HeaderProbeResult,
  TrackOrigin,
  Variant,
} from './entry';
import { CONFIDENCE_TOLERANCE, languageStatusOf } from './language-status';

const PROBE_RESULTS: readonly HeaderProbeResult[] = ['tracks', 'no-tracks', 'unsupported', 'error'];
const PANEL_OR_PLAYBACK_CONFIDENCE = 0.8;
const HEADER_CONFIDENCE = 0.9;
const PANEL_MOVIE_PREFIX = 'xt_movie_';

/**
 * Confidences are fractional numbers, so they are compared within a tolerance instead of for
 * equality.
 */
const isAbout = (confidence: number) => `ABS(language_confidence - ${confidence}) < ${CONFIDENCE_TOLERANCE}`;
/**
 * 'unavailable' and 'hint' count by themselves, but 'decided' counts only with a confidence near
 * 0.8 or 0.9. The unary plus keeps SQLite from choosing an index on kind.
 */
const IS_EXAMINED_MOVIE = `+kind = 'movie' AND (language_status IN ('unavailable', 'hint') OR (language_status = 'decided'
  AND (${isAbout(PANEL_OR_PLAYBACK_CONFIDENCE)} OR ${isAbout(HEADER_CONFIDENCE)})))`;

export type PendingScope = {
  sourceIds: readonly string[];
  /** A header that gave a result, other than an error, between this time and `now` is not read again. */
  settledBefore: number;
  now: number;
};

/** A film entry whose header may have to be read, or whose panel may have to be asked. */
export type PendingMovie = Pick<
  HeaderProbeCandidate,
  'id' | 'sourceId' | 'entryKey' | 'rawGroup' | 'languageStatus' | 'languageConfidence' | 'lastProbe'
> & { hasTracks: boolean };

export type ExaminedMovies = Pick<Variant, 'rawGroup' | 'languageStatus' | 'languageConfidence'> & {
  count: number;
};

export type TrackNote = {
  variantId: string;
  audioLanguages: readonly string[];
  subtitleLanguages: readonly string[];
  at: number;
  origin: TrackOrigin;
};

/** The file or its panel has answered, whatever it told. */
export async function markExamined(driver: SqlDriver, variantId: string): Promise<void> {
  await driver.run('UPDATE entries SET is_examined = 1 WHERE id = ? AND is_examined = 0', [variantId]);
}

/**
 * Returns whether the stored tracks changed. Tracks from playback are not replaced by those from a
 * header: with ["fr"] stored from playback, a header that says ["en"] changes nothing and gives
 * false. Equal tracks of the same origin are not written either, so their older time stays.
 */
export async function noteTracks(driver: SqlDriver, note: TrackNote): Promise<boolean> {
  // First, as a file whose tracks are known is never read again.
  await markExamined(driver, note.variantId);
  const { changes } = await driver.run(
    `INSERT INTO variant_tracks (variant_id, audio_langs, subtitle_langs, updated_at, origin) VALUES (?, ?, ?, ?, ?)
     ON CONFLICT (variant_id) DO UPDATE SET audio_langs = excluded.audio_langs,
       subtitle_langs = excluded.subtitle_langs, updated_at = excluded.updated_at, origin = excluded.origin
     WHERE NOT (origin = 'playback' AND excluded.origin = 'header')
       AND (audio_langs, subtitle_langs, origin) <> (excluded.audio_langs, excluded.subtitle_langs, excluded.origin)`,
    [
      note.variantId,
      JSON.stringify(note.audioLanguages),
      JSON.stringify(note.subtitleLanguages),
      note.at,
      note.origin,
    ],
  );
  return changes > 0;
}

export async function rememberHeaderProbe(
  driver: SqlDriver,
  variantId: string,
  probe: HeaderProbe,
): Promise<void> {
  await driver.run('INSERT OR REPLACE INTO header_probes (variant_id, result, probed_at) VALUES (?, ?, ?)', [
    variantId,
    probe.result,
    probe.at,
  ]);
}

export async function headerProbeOf(reader: SqlReader, variantId: string): Promise<HeaderProbe | null> {
  const row = await reader.get<{ result: string; at: number }>(
    'SELECT result, probed_at AS at FROM header_probes WHERE variant_id = ?',
    [variantId],
  );
  return row ? { result: probeResultOf(row.result), at: row.at } : null;
}

/**
 * Returns how many were forgotten. Unlike `forgetFiles`, this leaves the tracks and the examined
 * flag as they are.
 */
export async function forgetHeaderProbes(driver: SqlDriver, result: HeaderProbeResult): Promise<number> {
  return (await driver.run('DELETE FROM header_probes WHERE result = ?', [result])).changes;
}

/** Forgets what was read in the files of these variants, so that they are read again. */
export async function forgetFiles(driver: SqlDriver, variantIds: readonly string[]): Promise<void> {
  // Both tables must be emptied for these variants: tracks keep a film out of the candidates, and
  // a settled probe keeps its header from being read.
  for (const table of ['variant_tracks', 'header_probes']) {
    await runByIds(driver, variantIds, (marks) => `DELETE FROM ${table} WHERE variant_id IN (${marks})`);
  }
  await runByIds(
    driver,
    variantIds,
    (marks) => `UPDATE entries SET is_examined = 0 WHERE is_examined = 1 AND id IN (${marks})`,
  );
}

export async function headerProbeResults(
  reader: SqlReader,
  slicer: TimeSlicer,
): Promise<Map<string, HeaderProbeResult>> {
  // Each page starts after the last id of the one before, so the cursor has to be the column that
  // the query sorts by.
  const results = await selectInPages(reader, slicer, {
    sql: 'SELECT variant_id AS id, result FROM header_probes WHERE variant_id > ? ORDER BY variant_id',
    cursorOf: (row: { id: string; result: string }) => row.id,
    toItem: (row) => [row.id, probeResultOf(row.result)] as const,
  });
  return new Map(results);
}

type CandidateRow = Omit<HeaderProbeCandidate, 'lastProbe'> & { result: string | null; at: number | null };

/**
 * Returns films without known tracks, each with its last probe or null. It does not judge whether
 * that probe is recent; `forEachPendingMovie` does that in its query.
 */
export function headerProbeCandidates(
  reader: SqlReader,
  slicer: TimeSlicer,
): Promise<HeaderProbeCandidate[]> {
  return selectInPages(reader, slicer, {
    sql: `SELECT e.id, e.source_id AS sourceId, e.entry_key AS entryKey, e.canonical_key AS canonicalKey,
            e.raw_group AS rawGroup, e.language, e.language_confidence AS languageConfidence,
            e.language_status AS languageStatus, e.audio_version AS audioVersion, e.locator,
            probe.result, probe.probed_at AS at
          FROM entries e LEFT JOIN header_probes probe ON probe.variant_id = e.id
          WHERE +e.kind = 'movie' AND e.id NOT IN (SELECT variant_id FROM variant_tracks) AND e.id > ?
          ORDER BY e.id`,
    cursorOf: (row: CandidateRow) => row.id,
    // The two probe columns are taken out of the row, so they reach the candidate only as
    // `lastProbe`.
    toItem: ({ result, at, ...row }) => ({
      ...row,
      languageStatus: languageStatusOf(row.languageStatus),
      lastProbe: lastProbeOf(result, at),
    }),
  });
}

/**
 * The order must match the json_array in `forEachPendingMovie`, as the values carry no names.
 */
type PendingRow = [
  id: string,
  sourceId: string,
  entryKey: string,
  rawGroup: string | null,
  status: string,
  confidence: number,
  result: string | null,
  at: number | null,
  hasTracks: number,
];

/** Each stretch comes as one JSON text, which crosses a bridge far faster than its values. */
export function forEachPendingMovie(
  reader: SqlReader,
  slicer: TimeSlicer,
  { sourceIds, settledBefore, now }: PendingScope,
  visit: (movie: PendingMovie) => void,
): Promise<void> {
  const hasTracks = 'id IN (SELECT variant_id FROM variant_tracks)';
  // A film is pending if its header must be read, or if the header told nothing and the language
  // is still open. With settledBefore 100 and now 200, a 'no-tracks' probe at 150 is settled,
  // while one at 100 is due again and one at 250 lies in the future and is not relied on. The
  // settled one still passes by the second condition until its language status is one of the three
  // named.
  const isPending = anyOf(
    condition(
      `(result IS NULL OR result = 'error' OR probed_at <= ? OR probed_at > ?) AND NOT ${hasTracks}`,
      settledBefore,
      now,
    ),
    condition(
      `result IN ('no-tracks', 'unsupported') AND language_status NOT IN ('unavailable', 'hint', 'decided')`,
    ),
  );
  return forEachStretch(reader, slicer, 'entries', async (stretch) => {
    // The plus before source_id keeps SQLite from using an index on it, which leaves the stretch
    // to bound the search.
    const { sql, params } = allOf(stretch, isAmong('+source_id', sourceIds), isPending);
    const found = await reader.get<{ pack: string }>(
      `SELECT json_group_array(json_array(
         id, source_id, entry_key, raw_group, language_status, language_confidence,
         result, probed_at, ${hasTracks}
       )) AS pack
       FROM entries LEFT JOIN header_probes ON variant_id = id WHERE +kind = 'movie' AND ${sql}`,
      params,
    );
    const rows: PendingRow[] = JSON.parse(found?.pack ?? '[]');
    // The visits of one stretch run in a row without a pause, so `visit` should be quick.
    for (const row of rows) visit(toPendingMovie(row));
  });
}

export function examinedMovieCount(reader: SqlReader): Promise<number> {
  return countPanelMovies(reader, 'is_examined = 1');
}

/**
 * Counts are grouped within each stretch, so a combination may come back several times and the
 * caller has to add them up: 3 films in one stretch and 2 in the next give two items, not one of
 * 5. It goes by language status and confidence, not by the examined flag that `examinedMovieCount`
 * uses.
 */
export async function examinedMoviesByGroup(
  reader: SqlReader,
  slicer: TimeSlicer,
): Promise<ExaminedMovies[]> {
  const counts: ExaminedMovies[][] = [];
  await forEachStretch(reader, slicer, 'entries', async ({ sql, params }) => {
    counts.push(
      await reader.all<ExaminedMovies>(
        `SELECT raw_group AS rawGroup, language_status AS languageStatus, language_confidence AS languageConfidence,
         COUNT(*) AS count
       FROM entries WHERE ${sql} AND ${IS_EXAMINED_MOVIE} GROUP BY 1, 2, 3`,
        params,
      ),
    );
  });
  return counts.flat();
}

export function panelMovieCount(reader: SqlReader): Promise<number> {
  return countPanelMovies(reader, 'TRUE');
}

/**
 * `which` becomes part of the SQL as it stands, so it must be a fixed condition without
 * parameters. Entries whose source no longer exists are not counted.
 */
async function countPanelMovies(reader: SqlReader, which: string): Promise<number> {
  const { sql, params } = startsWith('entry_key', PANEL_MOVIE_PREFIX);
  const row = await reader.get<{ count: number }>(
    `SELECT COUNT(*) AS count FROM entries WHERE ${which} AND source_id IN (SELECT id FROM sources) AND ${sql}`,
    params,
  );
  return row?.count ?? 0;
}

export function classificationSteps(updates: readonly ClassificationUpdate[]): WriteStep[] {
  // The last update for an id wins: a as fr, b as en, then a as de leaves a as de and b as en.
  // With two rows for one id, SQLite would be free to use either in an UPDATE ... FROM.
  const latest = [...new Map(updates.map((update) => [update.id, update])).values()];
  return stepsOver(latest, (driver, slice) =>
    insertMany(
      driver,
      `UPDATE entries SET language = reading.column2, language_confidence = reading.column3,
         audio_version = reading.column4, language_status = reading.column5 FROM (`,
      5,
      slice.map((row) => [
        row.id,
        row.language,
        row.languageConfidence,
        row.audioVersion,
        row.languageStatus,
      ]),
      ') reading WHERE entries.id = reading.column1',
    ),
  );
}

function toPendingMovie(row: PendingRow): PendingMovie {
  const [id, sourceId, entryKey, rawGroup, status, languageConfidence, result, at, hasTracks] = row;
  return {
    id,
    sourceId,
    entryKey,
    rawGroup,
    languageStatus: languageStatusOf(status),
    languageConfidence,
    lastProbe: lastProbeOf(result, at),
    hasTracks: hasTracks === 1,
  };
}

/**
 * The time decides whether there was a probe, since the left join gives null for an entry without
 * one.
 */
function lastProbeOf(result: string | null, at: number | null): HeaderProbe | null {
  return at === null ? null : { result: probeResultOf(result), at };
}

/**
 * Missing or unknown text becomes 'error', a result that does not count as settled.
 */
function probeResultOf(text: string | null): HeaderProbeResult {
  return oneOf(text, PROBE_RESULTS) ?? 'error';
}
