/*
 * Reads a source back for editing, saves an edit, and then imports only as much as the edit calls
 * for. A new name alone ends once the identity is stored, a new guide address alone refreshes the
 * guide, and a new origin goes through the reimport. The source's row holds its name and shown
 * location, while the origin, the stream credentials and the guide address sit together in the
 * secret store, so both are read before anything is decided.
 */
import { readSourceSecret, type SourceSecret, writeSourceSecret } from '@/core/device';
import { DeadChannelsRepository, type Source, type Store } from '@/core/store';
import { type GuideOutcome, importEpg, relinkGuide } from './guide';
import type { ImportContext } from './import-deps';
import { unknownSource } from './import-errors';
import type { ImportResult } from './import-result';
import type { ImportRun } from './import-run';
import { itemCounts } from './item-counts';
import { saveMergeNote } from './merge-note';
import { noChange } from './merge-snapshot';
import { markPending, readPendingWork } from './pending-work';
import { guideDisplayUrl } from './process-snapshot';
import { reimport } from './refresh-source';
import { type EditableSource, readerOf, type SourceEdit } from './source-draft';
import { identityOf, originOf, sameOrigin } from './source-identity';

export async function sourceDraft(
  { store, secrets }: ImportContext,
  id: string,
): Promise<EditableSource | null> {
  const source = await store.sources.get(id);
  if (!source) return null;
  const origin = (await readSourceSecret(secrets, id))?.origin;
  const { name, type } = source;
  // Without a stored origin, only the row is left to fill the draft, and only a panel's address
  // can be looked up from its streams. The draft is then marked as locked.
  if (!origin) {
    const server = type === 'xtream' ? await panelAddressOf(store, source) : null;
    return { id, name, type, server, username: null, fileName: null, isLocked: true };
  }
  return {
    id,
    name,
    type,
    server: origin.kind === 'xtream' ? origin.baseUrl : null,
    username: origin.kind === 'xtream' ? origin.username : null,
    fileName: origin.kind === 'm3u-file' ? origin.fileName : null,
  };
}

/** The shown location lacks the scheme, which the addresses of the streams have. */
async function panelAddressOf({ library }: Store, { id, displayLocation }: Source): Promise<string> {
  const locator = await library.locatorContaining(id, `//${displayLocation}/`);
  return locator?.slice(0, locator.indexOf('/', locator.indexOf('//') + 2)) ?? displayLocation;
}

/** The edit is saved first: it stays even when the import that follows it fails. */
export async function updateSource(run: ImportRun, edit: SourceEdit): Promise<ImportResult> {
  const { sourceId } = run;
  const { store, secrets, logger } = run.context;
  const source = await store.sources.get(sourceId);
  if (!source) throw unknownSource();
  const stored = await readSourceSecret(secrets, sourceId);

  const origin = originOf(stored?.origin ?? null, edit);
  const storedGuide = stored?.epgUrl ?? null;
  // An undefined address leaves the stored guide alone, while a blank one removes it: spaces trim
  // to an empty string, which becomes null.
  const epgUrl = edit.epgUrl === undefined ? storedGuide : edit.epgUrl.trim() || null;
  const secret: SourceSecret = { origin, streamCredentials: stored?.streamCredentials ?? null, epgUrl };
  const read = readerOf(edit.origin);
  // Something new to read forces a reimport even if both origins compare equal. So does a missing
  // secret, so the early return for a plain rename is only reached with a stored one.
  const hasNewOrigin = read !== null || !stored || !sameOrigin(stored.origin, origin);
  const hasNewGuide = epgUrl !== storedGuide;

  const identity = identityOf(edit.name.trim() || source.name, origin);
  // What was dead there may work here.
  if (identity.displayLocation !== source.displayLocation)
    await new DeadChannelsRepository(store.database).restore(sourceId);
  await store.sources.updateIdentity(sourceId, identity);
  if (!hasNewOrigin && !hasNewGuide) {
    logger.info('source renamed', { sourceId });
    return resultWithoutMerge(run, null);
  }

  const staysPanel = source.type === 'xtream' && origin.kind === 'xtream';
  // A panel that stays a panel gets no note, even at another address.
  if (hasNewOrigin && !staysPanel) await saveMergeNote(store.kv, sourceId, { state: 'moved' });
  // Nothing plays before its list has come again: an import that is cut off must not leave the source "ok".
  if (!stored) await store.sources.markFailed(sourceId, run.startedAt, 'unexpected');
  // Has to come before the guide refresh, which reads the address back from the secret store
  // instead of taking it from here.
  await writeSourceSecret(secrets, sourceId, secret);
  if (hasNewGuide) await store.sources.setEpg(sourceId, guideDisplayUrl(secret));
  if (hasNewOrigin) return reimport(run, secret, read);

  const epg = await refreshEpg(run);
  // The outcome is null when the edit removed the guide.
  if (epg && epg.programs > 0) await store.sources.noteGuide(sourceId);
  logger.info('source guide updated', { sourceId });
  return resultWithoutMerge(run, epg);
}

export async function refreshEpg(
  { context, sourceId, onProgress }: ImportRun,
  { keepsPast = false } = {},
): Promise<GuideOutcome | null> {
  const { kv } = context.store;
  const secret = await readSourceSecret(context.secrets, sourceId);
  if (!secret?.epgUrl) return null;
  const { epgUrl: locator, streamCredentials: credentials } = secret;
  // An existing mark covers more than the links, so it is kept.
  const isMarked = (await readPendingWork(kv)).has(sourceId);
  // If the import throws or the app ends before the mark is cleared below, it stays and shows that
  // the links are still due.
  if (!isMarked) await markPending(kv, sourceId, 'links');
  const request = { sourceId, locator, credentials, keepStreamGuides: true, keepsPast };
  const outcome = await importEpg(context, request, onProgress);
  // Another guide names its channels differently: the old links would lead to nothing.
  if (!outcome.failure) outcome.matchedChannels = await relinkGuide(context);
  // Clears only the mark set above; an older one is left to the work it stands for.
  if (!isMarked) await markPending(kv, sourceId, null);
  return outcome;
}

/**
 * For edits that leave the channel list as it was: the counts are read from the store, and the
 * diff and stage times stay empty.
 */
async function resultWithoutMerge(run: ImportRun, epg: GuideOutcome | null): Promise<ImportResult> {
  const counts = await itemCounts(run.context.store, run.sourceId);
  return { sourceId: run.sourceId, diff: noChange(), counts, epg, stageMs: {}, totalMs: run.elapsedMs };
}
