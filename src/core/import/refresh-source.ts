/*
 * Brings an existing source up to date, either from its stored origin or from a file that was
 * picked again. Both ways meet in one function that downloads, renews the stored secret and passes
 * the snapshot on to be processed. They differ in the source's status: reimport marks it as
 * syncing and records any failure, while a file that can't be read leaves no trace.
 */
import { IvroError } from '@/core/base';
import { readSourceSecret, type SourceSecret, writeSourceSecret } from '@/core/device';
import type { PlaylistReader } from '@/core/sources';
import { dropFormerServer, guideAfterDownload } from './change-of-server';
import { fetchSnapshot } from './fetch-snapshot';
import { missingSecret } from './import-errors';
import type { ImportResult } from './import-result';
import type { ImportRun } from './import-run';
import { readMergeNote } from './merge-note';
import { guideDisplayUrl, markFailed, processSnapshot } from './process-snapshot';

export async function resync(run: ImportRun): Promise<ImportResult> {
  const secret = await readSourceSecret(run.context.secrets, run.sourceId);
  if (!secret) throw missingSecret();
  if (secret.origin.kind === 'm3u-file') {
    throw new IvroError('invalid-playlist', 'File sources are refreshed by picking the file again');
  }
  return reimport(run, secret, null);
}

/** Picking the wrong file says nothing about the source: a failed read leaves its status alone. */
export async function refreshFile(run: ImportRun, read: PlaylistReader): Promise<ImportResult> {
  const secret = await fileSecretOf(run);
  // Also ends here if there is neither a secret nor a file source with this id.
  if (secret?.origin.kind !== 'm3u-file') throw new IvroError('invalid-playlist', 'Not a file source');
  return downloadAndProcess(run, secret, read);
}

/** The file brings its own account, so the secret may have stayed on another phone. */
async function fileSecretOf({ context, sourceId }: ImportRun): Promise<SourceSecret | null> {
  const secret = await readSourceSecret(context.secrets, sourceId);
  const source = secret ? null : await context.store.sources.get(sourceId);
  // The source is only looked up when the secret is missing, so a secret that was found is
  // returned as it is, whatever its kind.
  if (source?.type !== 'm3u-file') return secret;
  const origin = { kind: 'm3u-file', fileName: source.displayLocation } as const;
  return { origin, streamCredentials: null, epgUrl: null };
}

export async function reimport(run: ImportRun, secret: SourceSecret, read: PlaylistReader | null) {
  await run.context.store.sources.markSyncing(run.sourceId, run.startedAt);
  try {
    return await downloadAndProcess(run, secret, read);
  } catch (error) {
    // Failures in processSnapshot were already recorded there; this also covers those before it,
    // such as a failed download.
    await markFailed(run, error);
    throw error;
  }
}

async function downloadAndProcess(run: ImportRun, stored: SourceSecret, read: PlaylistReader | null) {
  const { context, sourceId } = run;
  // Comes before any change to what is stored, so a failed download leaves the old secret and
  // guide in place.
  const snapshot = await fetchSnapshot(run, stored.origin, read);
  const { kv, sources } = context.store;
  const note = await readMergeNote(kv, sourceId);
  const shownGuide = (await sources.get(sourceId))?.epg.displayUrl ?? null;
  const secret: SourceSecret = {
    origin: stored.origin,
    streamCredentials: snapshot.credentials ?? stored.streamCredentials,
    epgUrl: guideAfterDownload(stored, snapshot, note?.state === 'moved', shownGuide),
  };
  // Runs while the old secret is still stored. If it throws, the new one isn't written.
  await dropFormerServer(run, stored, snapshot);
  await writeSourceSecret(context.secrets, sourceId, secret);
  // Shows the new guide address, masked, while the import is still running; markSynced sets it
  // again at the end.
  if (secret.epgUrl !== stored.epgUrl) await sources.setEpg(sourceId, guideDisplayUrl(secret));
  return processSnapshot(run, snapshot, secret);
}
