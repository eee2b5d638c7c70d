import { describeError, toFailureKind } from '@/core/base';
import type { SourceSecret } from '@/core/device';
import { maskAddress, type Snapshot } from '@/core/sources';
import { DeadChannelsRepository } from '@/core/store';
import { dropFormerShortGuides } from './change-of-server';
import { type GuideOutcome, importApiGuide, importEpg, relinkGuide } from './guide';
import { toImportFailure } from './import-errors';
import type { OnImportProgress } from './import-progress';
import type { ImportResult } from './import-result';
import type { ImportRun } from './import-run';
import { itemCounts } from './item-counts';
import { mergeSnapshot } from './merge-snapshot';
import { markPending, readPendingWork } from './pending-work';
import { accountNamedBy } from './source-identity';

/** Everything after the download. The source ends "ok", "partial" or "error"; it only throws `IvroError`. */
export async function processSnapshot(run: ImportRun, snapshot: Snapshot, secret: SourceSecret) {
  try {
    return await runSteps(run, snapshot, secret);
  } catch (error) {
    if (!run.isAbandoned) {
      run.context.logger.error('import failed', {
        kind: toFailureKind(error),
        message: describeError(error),
      });
    }
    await markFailed(run, error);
    throw toImportFailure(error);
  }
}

/** Never rejects: the failure being recorded matters more than a failure to record it. */
export async function markFailed(
  { context, sourceId, isAbandoned }: ImportRun,
  error: unknown,
): Promise<void> {
  if (isAbandoned) return;
  const { kv, sources, vod } = context.store;
  try {
    await sources.markFailed(sourceId, context.now(), toFailureKind(error));
    // What people did with films may have waited for this source. Of a list that is only half there, the one film of a
    // title may not be the only one.
    if (!(await readPendingWork(kv)).has(sourceId)) await vod.followFilmTitles();
  } catch (cause) {
    context.logger.warn('mark_failed', { sourceId, cause });
  }
}

export function guideDisplayUrl({ epgUrl, origin, streamCredentials }: SourceSecret): string | null {
  return epgUrl ? maskAddress(epgUrl, [streamCredentials, accountNamedBy(origin)]) : null;
}

async function runSteps(run: ImportRun, snapshot: Snapshot, secret: SourceSecret): Promise<ImportResult> {
  const { sourceId, stageMs, startedAt } = run;
  const { store, now, logger, enrichment } = run.context;
  const isPanel = secret.origin.kind === 'xtream';
  const entries = snapshot.entries.length;

  // A playlist has none, and must not be judged by that of the panel it replaces.
  const account = snapshot.account ? { ...snapshot.account, readAt: now() } : null;
  // If the panel counted a film that Ivro was reading, home would say that another device watches.
  if (account && enrichment.isCountedAsStream(sourceId, startedAt)) account.activeConnections = null;
  await store.sources.saveAccount(sourceId, account);
  if (secret.origin.kind === 'xtream') await dropFormerShortGuides(run, secret.origin.baseUrl);
  const { diff, warning } = await mergeSnapshot(run, snapshot, isPanel);
  // What was hidden as dead on another source may work on this one. Short guides are only read for channels in sight.
  if ((await store.sources.get(sourceId))?.lastSuccessfulSyncAt === null)
    await new DeadChannelsRepository(store.database).restoreOffered(sourceId);
  const epg = await importGuides(run, secret);
  await markPending(store.kv, sourceId, null);

  const counts = await itemCounts(store, sourceId);
  await store.sources.markSynced(
    sourceId,
    now(),
    counts,
    guideDisplayUrl(secret),
    warning ?? epg?.failure ?? null,
  );
  if (isPanel) enrichment.kickVodAudioQueue();

  run.report('done', entries, entries);
  const { added, updated, removed } = diff;
  const totalMs = run.elapsedMs;
  const programs = epg?.programs ?? 0;
  logger.info('source imported', {
    entries,
    added,
    updated,
    removed,
    channels: counts.kept,
    programs,
    totalMs,
  });
  return { sourceId, diff, counts, epg, stageMs, totalMs };
}

async function importGuides(run: ImportRun, secret: SourceSecret): Promise<GuideOutcome | null> {
  const { context, sourceId } = run;
  const { epgUrl, streamCredentials, origin } = secret;
  // A panel's short guides follow its XMLTV guide: each moves one half of the stage.
  const stepCount = origin.kind === 'xtream' ? 2 : 1;
  const inStep =
    (stepsBehind: number): OnImportProgress =>
    ({ done, total }) =>
      run.report('epg', stepsBehind + (total ? Math.min(1, done / total) : 0), stepCount);
  let outcome: GuideOutcome | null = null;
  if (epgUrl) {
    const request = { sourceId, locator: epgUrl, credentials: streamCredentials };
    outcome = await run.timed('epg', () => importEpg(context, request, inStep(0)));
  }
  const { programs } = await run.timed('epg', () =>
    importApiGuide(context, sourceId, secret, { onProgress: inStep(1) }),
  );
  // A panel guide that works makes up for an XMLTV guide that doesn't.
  if (programs > 0)
    outcome = { programs: (outcome?.programs ?? 0) + programs, matchedChannels: 0, failure: null };
  const matchedChannels = await run.timed('epg', () => relinkGuide(context));
  return outcome && { ...outcome, matchedChannels };
}
