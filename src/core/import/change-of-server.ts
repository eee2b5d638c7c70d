import { MASK } from '@/core/base';
import type { SourceSecret } from '@/core/device';
import {
  isXtreamEntry,
  type Locator,
  locatorNeedsCredentials,
  PASS_TOKEN,
  type Snapshot,
  USER_TOKEN,
} from '@/core/sources';
import type { EntryRow } from '@/core/store';
import type { ImportContext } from './import-deps';
import type { ImportRun } from './import-run';
import { readMergeNote, saveMergeNote } from './merge-note';
import { markPending } from './pending-work';
import { headersOf } from './rows/entry-row';

const SERVER = /^[a-z]+:\/\/(?:[^/?#]*@)?([^/?#]+)/i;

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
  return mayHaveLeft && !usesServer(serverOf(epgUrl), snapshot) ? (snapshot.epg?.url ?? null) : epgUrl;
}

/**
 * Drops a source's entries on the servers of its former account. To be done before the new credentials are stored, or
 * playing such an entry would hand them to the old server. A playlist keeps the others, which need no account. A panel
 * is emptied: panels number their streams alike, so what was learnt of one panel's film would stick to another film.
 */
export async function dropFormerServer(
  run: ImportRun,
  stored: SourceSecret,
  snapshot: Snapshot,
): Promise<void> {
  if (!bringsOtherAccount(stored, snapshot)) return;
  const { context, sourceId, startedAt } = run;
  const { kv, library, sources, downloads } = context.store;
  const ofAccount = await library.entriesHolding(sourceId, [USER_TOKEN, PASS_TOKEN]);
  // A download may have outlived its entry.
  const ownDownloads = (await downloads.all()).filter(
    (row) => row.sourceId === sourceId && needsAccount(row),
  );
  const servers = new Set([...ofAccount, ...ownDownloads].map(({ locator }) => serverOf(locator)));
  const formerServers = new Set([...servers].filter((server) => !usesServer(server, snapshot)));
  const isLeft = ({ locator }: Pick<EntryRow, 'locator'>) => formerServers.has(serverOf(locator));

  for (const { itemId } of ownDownloads.filter(isLeft)) await downloads.update(itemId, { sourceId: '' });
  const left = ofAccount.filter(isLeft);
  if (left.length === 0) return;

  // If the app is killed after this point, the source must show as failed at the next start.
  await sources.markFailed(sourceId, startedAt, 'unexpected');
  await sources.markSyncing(sourceId, startedAt);
  await markPending(kv, sourceId, 'rows');
  if ((await readMergeNote(kv, sourceId))?.state === 'merged') await saveMergeNote(kv, sourceId, null);
  const leftKeys = left.map(({ entryKey }) => entryKey);
  // Of a panel that moved before, only the episodes read at its former address are left.
  const isOtherPanel = left.length === ofAccount.length && leftKeys.some(isXtreamEntry);
  if (!isOtherPanel) return sources.removeEntries(sourceId, leftKeys);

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

/** Whether the source itself still sends its credentials to this server. */
function usesServer(server: string, { epg, entries }: Snapshot): boolean {
  const isThere = (locator: Locator) => locator.includes(`://${server}/`) || locator.includes(`@${server}/`);
  if (epg && isThere(epg.url) && locatorNeedsCredentials(epg.url)) return true;
  return entries.some(
    ({ locator, extra }) => isThere(locator) && needsAccount({ locator, headers: headersOf(extra) }),
  );
}

/** Whether its server gets the credentials: a referrer may hold them too. */
function needsAccount({ locator, headers }: Pick<EntryRow, 'locator' | 'headers'>): boolean {
  return locatorNeedsCredentials(locator) || locatorNeedsCredentials(headers?.Referer ?? '');
}

/** As it is written in the address: there may be too many to parse. */
function serverOf(locator: Locator): string {
  return SERVER.exec(locator)?.[1] ?? '';
}
