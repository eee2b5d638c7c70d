import { stableId } from '@/core/base';
import { readSourceSecret, type SourceSecret, secretKeyFor, writeSourceSecret } from '@/core/device';
import type { Source } from '@/core/store';
import { dropFormerServer } from './change-of-server';
import { fetchSnapshot } from './fetch-snapshot';
import type { ImportContext } from './import-deps';
import { SourceStoredError, toImportFailure } from './import-errors';
import type { ImportResult } from './import-result';
import type { ImportRun } from './import-run';
import { saveMergeNote } from './merge-note';
import { markPending } from './pending-work';
import { guideDisplayUrl, processSnapshot } from './process-snapshot';
import { readerOf, type SourceDraft } from './source-draft';
import { defaultName, identityOf, sameOrigin, toOrigin } from './source-identity';

/** A new id, unless the draft names a source that an earlier attempt stored and has not imported yet. */
export async function sourceIdFor(
  { secrets, now }: ImportContext,
  draft: SourceDraft,
  sources: readonly Source[],
): Promise<string> {
  const retried = sources.find(({ id }) => id === draft.retryOf);
  if (retried) return retried.id;
  const origin = toOrigin(draft);
  for (const { id, type, status, lastSuccessfulSyncAt } of sources) {
    if (lastSuccessfulSyncAt !== null) continue;
    // Two files of one name may be two lists: the second must not take the place of one that is being read.
    if (status === 'syncing' && type === 'm3u-file') continue;
    const secret = await readSourceSecret(secrets, id);
    if (secret && sameOrigin(secret.origin, origin)) return id;
  }
  return stableId('src', String(now()), String(Math.random()));
}

/** Nothing is stored until the download has succeeded. */
export async function importNewSource(run: ImportRun, draft: SourceDraft): Promise<ImportResult> {
  const origin = toOrigin(draft);
  const snapshot = await fetchSnapshot(run, origin, readerOf(draft));
  const secret: SourceSecret = {
    origin,
    streamCredentials: snapshot.credentials,
    epgUrl: draft.epgUrl?.trim() || (snapshot.epg?.url ?? null),
  };
  const { store, secrets } = run.context;
  const isRetry = (await store.sources.get(run.sourceId)) !== null;
  const earlier = isRetry ? await readSourceSecret(secrets, run.sourceId) : null;
  if (earlier) await dropFormerServer(run, earlier, snapshot);
  await (isRetry ? takeOverSource : createSource)(run, defaultName(draft), secret);
  try {
    return await processSnapshot(run, snapshot, secret);
  } catch (error) {
    throw new SourceStoredError(run.sourceId, toImportFailure(error));
  }
}

async function createSource({ context, sourceId, startedAt }: ImportRun, name: string, secret: SourceSecret) {
  const { sources, kv } = context.store;
  // The secret store cannot be listed: only this mark lets us find a secret whose source row was never
  // written.
  await markPending(kv, sourceId, 'creation');
  await writeSourceSecret(context.secrets, sourceId, secret);
  await sources.insert({
    id: sourceId,
    ...identityOf(name, secret.origin),
    secretRef: secretKeyFor(sourceId),
    epgDisplayUrl: guideDisplayUrl(secret),
    priority: ((await sources.list()).at(-1)?.priority ?? -1) + 1,
    createdAt: startedAt,
  });
}

async function takeOverSource(
  { context, sourceId, startedAt }: ImportRun,
  name: string,
  secret: SourceSecret,
) {
  const { sources, kv } = context.store;
  await saveMergeNote(kv, sourceId, { state: 'moved' });
  await writeSourceSecret(context.secrets, sourceId, secret);
  await sources.updateIdentity(sourceId, identityOf(name, secret.origin));
  await sources.setEpg(sourceId, guideDisplayUrl(secret));
  await sources.markSyncing(sourceId, startedAt);
}
