import { displayHost, MASK } from '@/core/base';
import type { SourceSecret } from '@/core/device';
import { type Locator, locatorNeedsCredentials, PASS_TOKEN, type Snapshot } from '@/core/sources';
import type { ImportContext } from './import-deps';
import type { ImportRun } from './import-run';
import { saveMergeNote } from './merge-note';
import { markPending } from './pending-work';

/**
 * The guide address after a download. One with credential placeholders belongs to one server: if it were kept
 * after the source moved, every import would send the new credentials to the old server. A source that came
 * from another phone without its secret still shows where its guide was.
 */
export function guideAfterDownload(
  stored: SourceSecret,
  snapshot: Snapshot,
  wasMoved: boolean,
  shownGuide: string | null,
): string | null {
  const { epgUrl, origin } = stored;
  if (!epgUrl && shownGuide) return shownGuide.includes(MASK) ? (snapshot.epg?.url ?? null) : shownGuide;
  if (!epgUrl || !locatorNeedsCredentials(epgUrl)) return epgUrl;
  const mayHaveLeft = wasMoved || origin.kind === 'xtream' || bringsOtherAccount(stored, snapshot);
  return mayHaveLeft && !usesServerOf(epgUrl, snapshot) ? (snapshot.epg?.url ?? null) : epgUrl;
}

/**
 * Empties a source that now is another account on another server. To be done before the new credentials are
 * stored, or playing an old entry would hand them to the old server. Panels also number their streams alike,
 * so what was learnt of one panel's film would stick to another film.
 */
export async function dropFormerServer(
  run: ImportRun,
  stored: SourceSecret,
  snapshot: Snapshot,
): Promise<void> {
  if (!bringsOtherAccount(stored, snapshot)) return;
  const { context, sourceId, startedAt } = run;
  const { kv, library, sources, downloads } = context.store;
  const locator = await library.locatorContaining(sourceId, PASS_TOKEN);
  if (locator === null || usesServerOf(locator, snapshot)) return;

  // If the app is killed after this point, the source must show as failed at the next start.
  await sources.markFailed(sourceId, startedAt, 'unexpected');
  await sources.markSyncing(sourceId, startedAt);
  await markPending(kv, sourceId, 'rows');
  await saveMergeNote(kv, sourceId, null);
  await downloads.detachSource(sourceId);
  await sources.forgetVariants(sourceId);
  await library.syncEntries(sourceId, [], context.now());
}

/**
 * Short guides are tied to stream numbers, which mean other channels on another panel. Call this before the
 * merge.
 */
export async function dropFormerShortGuides(
  { context, sourceId }: ImportRun,
  baseUrl: string,
): Promise<void> {
  if (!(await isStillOnPanel(context, sourceId, baseUrl)))
    await context.store.epg.removeStreamGuides(sourceId);
}

/** Whether the source's stored channels are those of the panel at this address. */
export async function isStillOnPanel(
  { store }: ImportContext,
  sourceId: string,
  baseUrl: string,
): Promise<boolean> {
  return (await store.library.locatorContaining(sourceId, `${baseUrl}/live/`)) !== null;
}

function bringsOtherAccount({ streamCredentials: before }: SourceSecret, { credentials }: Snapshot): boolean {
  if (!credentials) return false;
  // Whose entries they are is not known on a phone that was given them without their secret.
  if (!before) return true;
  return before.username !== credentials.username || before.password !== credentials.password;
}

/** Whether the source itself still sends its credentials to the server of this address. */
function usesServerOf(locator: Locator, { epg, entries }: Snapshot): boolean {
  const host = displayHost(locator);
  const isThere = (other: Locator) =>
    (other.includes(`://${host}/`) || other.includes(`@${host}/`)) && locatorNeedsCredentials(other);
  return (epg !== null && isThere(epg.url)) || entries.some((entry) => isThere(entry.locator));
}
