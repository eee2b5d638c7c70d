import type { TimeSlicer } from '@/core/base';
import { selectInPages, stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, type Condition, condition, isAmong, startsWith } from '@/core/store/conditions';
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

const isAbout = (confidence: number) => `ABS(language_confidence - ${confidence}) < ${CONFIDENCE_TOLERANCE}`;
const IS_EXAMINED_MOVIE = `+kind = 'movie' AND (language_status IN ('unavailable', 'hint') OR (language_status = 'decided'
  AND (${isAbout(PANEL_OR_PLAYBACK_CONFIDENCE)} OR ${isAbout(HEADER_CONFIDENCE)})))`;

export type CandidateScope = {
  sourceIds?: readonly string[];
  /** Leaves out the films whose header gave an answer, other than an error, after this time. */
  settledBefore?: number;
};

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

export async function noteTracks(driver: SqlDriver, note: TrackNote): Promise<boolean> {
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

export async function forgetHeaderProbes(driver: SqlDriver, result: HeaderProbeResult): Promise<number> {
  return (await driver.run('DELETE FROM header_probes WHERE result = ?', [result])).changes;
}

export async function headerProbeResults(
  reader: SqlReader,
  slicer: TimeSlicer,
): Promise<Map<string, HeaderProbeResult>> {
  const results = await selectInPages(reader, slicer, {
    sql: 'SELECT variant_id AS id, result FROM header_probes WHERE variant_id > ? ORDER BY variant_id',
    cursorOf: (row: { id: string; result: string }) => row.id,
    toItem: (row) => [row.id, probeResultOf(row.result)] as const,
  });
  return new Map(results);
}

type CandidateRow = Omit<HeaderProbeCandidate, 'lastProbe'> & { result: string | null; at: number | null };

export function headerProbeCandidates(reader: SqlReader, slicer: TimeSlicer, scope: CandidateScope) {
  const { sourceIds, settledBefore } = scope;
  const wanted = allOf(
    condition('e.id NOT IN (SELECT variant_id FROM variant_tracks)'),
    sourceIds !== undefined && isAmong('+e.source_id', sourceIds),
    settledBefore !== undefined &&
      condition(`(probe.result IS NULL OR probe.result = 'error' OR probe.probed_at <= ?)`, settledBefore),
  );
  return probeCandidates(reader, slicer, wanted);
}

export function panelProbeCandidates(reader: SqlReader, slicer: TimeSlicer, sourceIds: readonly string[]) {
  const wanted = allOf(
    condition(`probe.result IN ('no-tracks', 'unsupported')`),
    condition(`e.language_status NOT IN ('unavailable', 'hint', 'decided')`),
    isAmong('+e.source_id', sourceIds),
  );
  return probeCandidates(reader, slicer, wanted);
}

function probeCandidates(
  reader: SqlReader,
  slicer: TimeSlicer,
  wanted: Condition,
): Promise<HeaderProbeCandidate[]> {
  return selectInPages(reader, slicer, {
    sql: `SELECT e.id, e.source_id AS sourceId, e.entry_key AS entryKey, e.canonical_key AS canonicalKey,
            e.raw_group AS rawGroup, e.language, e.language_confidence AS languageConfidence,
            e.language_status AS languageStatus, e.audio_version AS audioVersion, e.locator,
            probe.result, probe.probed_at AS at
          FROM entries e LEFT JOIN header_probes probe ON probe.variant_id = e.id
          WHERE +e.kind = 'movie' AND ${wanted.sql} AND e.id > ?
          ORDER BY e.id`,
    params: wanted.params,
    cursorOf: (row: CandidateRow) => row.id,
    toItem: ({ result, at, ...row }) => ({
      ...row,
      languageStatus: languageStatusOf(row.languageStatus),
      lastProbe: at === null ? null : { result: probeResultOf(result), at },
    }),
  });
}

export async function examinedMovieCount(reader: SqlReader): Promise<number> {
  const row = await reader.get<{ count: number }>(
    `SELECT COUNT(*) AS count FROM entries WHERE ${IS_EXAMINED_MOVIE}`,
  );
  return row?.count ?? 0;
}

export function examinedMoviesByGroup(reader: SqlReader): Promise<ExaminedMovies[]> {
  return reader.all(
    `SELECT raw_group AS rawGroup, language_status AS languageStatus, language_confidence AS languageConfidence,
       COUNT(*) AS count
     FROM entries WHERE ${IS_EXAMINED_MOVIE} GROUP BY 1, 2, 3`,
  );
}

export async function panelMovieCount(reader: SqlReader): Promise<number> {
  const { sql, params } = startsWith('entry_key', PANEL_MOVIE_PREFIX);
  const row = await reader.get<{ count: number }>(
    `SELECT COUNT(*) AS count FROM entries WHERE source_id IN (SELECT id FROM sources) AND ${sql}`,
    params,
  );
  return row?.count ?? 0;
}

export function classificationSteps(updates: readonly ClassificationUpdate[]): WriteStep[] {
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

function probeResultOf(text: string | null): HeaderProbeResult {
  return PROBE_RESULTS.find((result) => result === text) ?? 'error';
}
