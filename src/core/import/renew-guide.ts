import { HOUR_MS, isRecord, isYoungerThan, MINUTE_MS } from '@/core/base';
import { readSourceSecret } from '@/core/device';
import type { Source } from '@/core/store';
import { isStillOnPanel } from './change-of-server';
import { importApiGuide, relinkGuide } from './guide';
import type { ImportContext } from './import-deps';
import type { ImportRun } from './import-run';
import { refreshEpg } from './update-source';

const READINGS_KEY = 'import.guide_readings';

const MAX_AGE_MS = 12 * HOUR_MS;
const RETRY_AFTER_MS = HOUR_MS;
// For a reading that was cut off. It may itself have ended the app: not at every start, then.
const RESUME_AFTER_MS = 5 * MINUTE_MS;

/** When `renewGuide` last read a source's guide, and for how long it leaves that alone since. */
type Reading = { at: number; restMs: number };

/** The sources with a guide that neither an import nor `renewGuide` has read for twelve hours. */
export async function sourcesToRenew({ store, now }: ImportContext): Promise<string[]> {
  const readings = readingsFrom(await store.kv.get(READINGS_KEY));
  const sources = await store.sources.list();
  return sources.filter((source) => isDue(source, readings.get(source.id), now())).map(({ id }) => id);
}

function isDue(source: Source, reading: Reading | undefined, now: number): boolean {
  const { enabled, epg, type, lastSuccessfulSyncAt: importedAt, lastSyncAt: triedAt } = source;
  const hasGuide = epg.enabled || type === 'xtream';
  if (!enabled || !hasGuide || importedAt === null) return false;
  // Where an import has just failed, its guide most likely would too.
  const hasJustFailed = triedAt !== null && isYoungerThan(RETRY_AFTER_MS, triedAt, now);
  const isResting = reading !== undefined && isYoungerThan(reading.restMs, reading.at, now);
  return !isYoungerThan(MAX_AGE_MS, importedAt, now) && !hasJustFailed && !isResting;
}

/**
 * Reads the source's guide again, and changes nothing else of it. Returns whether there is a new one. A reading that
 * fails once the app was left only counts as cut off, since Android takes the network away.
 */
export async function renewGuide(run: ImportRun, wasLeft: () => boolean): Promise<boolean> {
  // The user may have refreshed or removed the source in the meantime.
  if (!(await sourcesToRenew(run.context)).includes(run.sourceId)) return false;
  await leaveAlone(run, RESUME_AFTER_MS);
  let isRenewed = false;
  try {
    isRenewed = await readGuides(run);
  } finally {
    const isCutOff = run.isAbandoned || (!isRenewed && wasLeft());
    if (!isCutOff) await leaveAlone(run, isRenewed ? MAX_AGE_MS : RETRY_AFTER_MS);
  }
  return isRenewed;
}

async function readGuides(run: ImportRun): Promise<boolean> {
  const { context, sourceId } = run;
  const xmltv = await refreshEpg(run);
  const hasXmltv = xmltv !== null && !xmltv.failure;
  const secret = await readSourceSecret(context.secrets, sourceId);
  if (run.isAbandoned || secret?.origin.kind !== 'xtream') return hasXmltv;
  // After an edit whose import failed, the numbers of the streams are still those of the former panel.
  if (!(await isStillOnPanel(context, sourceId, secret.origin.baseUrl))) return hasXmltv;

  const { programs } = await importApiGuide(context, sourceId, secret, { neededForMs: MAX_AGE_MS });
  if (programs > 0) await relinkGuide(context);
  return hasXmltv || programs > 0;
}

async function leaveAlone({ context, sourceId }: ImportRun, restMs: number): Promise<void> {
  const { store, now } = context;
  await store.kv.update(READINGS_KEY, (stored) =>
    Object.fromEntries(readingsFrom(stored).set(sourceId, { at: now(), restMs })),
  );
}

function readingsFrom(stored: unknown): Map<string, Reading> {
  return new Map(Object.entries(isRecord(stored) ? (stored as Record<string, Reading>) : {}));
}
