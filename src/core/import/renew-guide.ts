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

/**
 * When `renewGuide` last read a source's guide, and for how long it leaves that alone since. `shortGuidesAt` tells when a
 * panel last gave short ones.
 */
type Reading = { at: number; restMs: number; shortGuidesAt?: number };

/**
 * The sources with a guide that neither an import nor `renewGuide` has read for twelve hours, or that the last import
 * couldn't read. The user's first source comes last: of two guides that list the same channel, the one read last holds.
 */
export async function sourcesToRenew({ store, now }: ImportContext): Promise<string[]> {
  const readings = readingsFrom(await store.kv.get(READINGS_KEY));
  const sources = (await store.sources.list()).reverse();
  return sources.filter((source) => isDue(source, readings.get(source.id), now())).map(({ id }) => id);
}

function isDue(source: Source, reading: Reading | undefined, now: number): boolean {
  const { enabled, epg, type, lastErrorKind, lastSuccessfulSyncAt: importedAt, lastSyncAt: triedAt } = source;
  const hasGuide = epg.enabled || type === 'xtream';
  if (!enabled || !hasGuide || importedAt === null) return false;
  const isResting = reading !== undefined && isYoungerThan(reading.restMs, reading.at, now);
  // Often, the user had just left the app. What was read before that import says nothing about its guide.
  if (lastErrorKind === 'epg-unavailable') return !isResting || importedAt > reading.at;
  // Where an import has just failed, its guide most likely would too.
  const hasJustFailed = triedAt !== null && isYoungerThan(RETRY_AFTER_MS, triedAt, now);
  return !isYoungerThan(MAX_AGE_MS, importedAt, now) && !hasJustFailed && !isResting;
}

/**
 * Reads the source's guide again, and changes nothing else of it, except that it no longer lacks one. Returns whether
 * there is a new one. A reading that fails once the app was left only counts as cut off, since Android takes the network
 * away.
 */
export async function renewGuide(run: ImportRun, wasLeft: () => boolean): Promise<boolean> {
  // The user may have refreshed or removed the source in the meantime.
  if (!(await sourcesToRenew(run.context)).includes(run.sourceId)) return false;
  await leaveAlone(run, RESUME_AFTER_MS);
  let outcome = { isRenewed: false, isComplete: false };
  try {
    outcome = await readGuides(run);
  } finally {
    const isCutOff = run.isAbandoned || (!outcome.isComplete && wasLeft());
    if (!isCutOff) await leaveAlone(run, outcome.isComplete ? MAX_AGE_MS : RETRY_AFTER_MS);
  }
  if (outcome.isRenewed) await run.context.store.sources.noteGuide(run.sourceId);
  return outcome.isRenewed;
}

/** An XMLTV guide that fails is read again an hour later. Until then, a panel's short guides make up for it. */
async function readGuides(run: ImportRun): Promise<{ isRenewed: boolean; isComplete: boolean }> {
  const xmltv = await refreshEpg(run, { keepsPast: true });
  const shortPrograms = run.isAbandoned ? 0 : await readShortGuides(run);
  const isRenewed = (xmltv?.programs ?? 0) + shortPrograms > 0;
  return { isRenewed, isComplete: isRenewed && !xmltv?.failure };
}

/** Returns the number of programmes. */
async function readShortGuides({ context, sourceId }: ImportRun): Promise<number> {
  const { kv } = context.store;
  const { shortGuidesAt } = readingsFrom(await kv.get(READINGS_KEY)).get(sourceId) ?? {};
  const isRecent = shortGuidesAt !== undefined && isYoungerThan(MAX_AGE_MS, shortGuidesAt, context.now());
  const secret = await readSourceSecret(context.secrets, sourceId);
  if (secret?.origin.kind !== 'xtream') return 0;
  // After an edit whose import failed, the numbers of the streams are still those of the former panel.
  if (!(await isStillOnPanel(context, sourceId, secret.origin.baseUrl))) return 0;
  // In between, only the channels whose guide has run out are asked about.
  const options = { neededForMs: isRecent ? 0 : MAX_AGE_MS, keepsPast: true };
  const { programs } = await importApiGuide(context, sourceId, secret, options);
  if (programs === 0) return 0;
  await relinkGuide(context);
  if (!isRecent) await noteReading(context, sourceId, { shortGuidesAt: context.now() });
  return programs;
}

async function leaveAlone({ context, sourceId }: ImportRun, restMs: number): Promise<void> {
  await noteReading(context, sourceId, { at: context.now(), restMs });
}

async function noteReading({ store, now }: ImportContext, sourceId: string, news: Partial<Reading>) {
  await store.kv.update(READINGS_KEY, (stored) => {
    const readings = readingsFrom(stored);
    const last = readings.get(sourceId) ?? { at: now(), restMs: 0 };
    return Object.fromEntries(readings.set(sourceId, { ...last, ...news }));
  });
}

function readingsFrom(stored: unknown): Map<string, Reading> {
  return new Map(Object.entries(isRecord(stored) ? (stored as Record<string, Reading>) : {}));
}
