/*
 * Turns a live channel or a past programme into a request with its ranked stream versions, and
 * stores what happened once it was played. requestFor and replayRequestFor check the adult lock
 * first and then share variantsOf. The player gets its access through playerHooks, which hands out
 * credentials, asks a panel for its connections and reports attempts and starts. Those reports are
 * written without being awaited, so playback doesn't wait for the store.
 */
import {
  type Clock,
  dottedLine,
  LOCAL_VARIANT_PREFIX,
  type Logger,
  type PlayItem,
  type PlayRequest,
  type PlayVariant,
  systemClock,
} from '@/core/base';
import { isReplayItem, replayItemId, replayPlayRequest } from '@/core/catalogue';
import { readSourceSecret, type SecretStore } from '@/core/device';
import type { DecoratedChannel, LibraryService } from '@/core/library';
import { createFetchHttpClient, type HttpClient, XtreamProvider } from '@/core/sources';
import type { Channel, Program, SourceAccount, Store, Variant } from '@/core/store';
import { isFinished } from '@/core/vod';
import { archiveClockOf } from './archive-clock';
import { LiveWatchLogger } from './live-watch-logger';
import { inBackground } from './player/guarded';
import type { AttemptReport, PlayerHooks } from './player/player-deps';
import type { ConnectionCount } from './player/session/connection-check';

export type PlaybackServiceDeps = {
  store: Store;
  secrets: SecretStore;
  library: LibraryService;
  now?: Clock;
  /** Without it, nothing is locked here. */
  adultUnlocked?: () => boolean;
  http?: HttpClient;
  logger?: Logger;
};

/** Prepares what the player plays of the live library, and records what the player did. */
export class PlaybackService {
  private readonly now: Clock;
  private readonly http: HttpClient;
  /**
   * Kept as long as the service, because it remembers the open viewing that the next start has to
   * close.
   */
  private readonly watchLogger: LiveWatchLogger;

  constructor(private readonly deps: PlaybackServiceDeps) {
    this.now = deps.now ?? systemClock;
    this.http = deps.http ?? createFetchHttpClient();
    this.watchLogger = new LiveWatchLogger({ store: deps.store, now: this.now });
  }

  /** For a locked channel, returns a request with no name and nothing to play. */
  async requestFor({ id, name, logoUrl, adult, now }: DecoratedChannel): Promise<PlayRequest> {
    if (await this.isLocked(id)) {
      return {
        item: { kind: 'live', id, title: 'Contenu verrouillé', subtitle: null, artworkUrl: null },
        variants: [],
      };
    }
    return {
      item: { kind: 'live', id, title: name, subtitle: now?.title ?? null, artworkUrl: logoUrl, adult },
      variants: await this.variantsOf(id),
    };
  }

  /** Null when the channel is locked or no source keeps the programme. */
  async replayRequestFor(
    channel: Channel,
    program: Pick<Program, 'title' | 'start' | 'end'>,
  ): Promise<PlayRequest | null> {
    // The lock is looked up in the store by id; the channel passed in is not relied on for it.
    if (await this.isLocked(channel.id)) return null;
    const [variants, sources, progress] = await Promise.all([
      this.variantsOf(channel.id),
      this.deps.library.sources(),
      this.deps.store.history.progress('movie', replayItemId(channel.id, program.start)),
    ]);
    // A stream from an archive may tell no length, or only that of what had arrived.
    const durationMs = Math.max(progress?.durationMs ?? 0, program.end - program.start);
    // The corrected length decides whether to start over. At 20,000 ms of a claimed 20,500 a
    // two-hour programme would seem finished, but measured against 7,200,000 ms it resumes.
    // Without saved progress there is no position to pass on.
    return replayPlayRequest({
      channel,
      program,
      variants,
      now: this.now(),
      utcOffsetMinutes: archiveClockOf(sources),
      resumeAtMs: isFinished(progress && { ...progress, durationMs }) ? 0 : progress?.positionMs,
    });
  }

  /** `onAccountChange` is called when a source turns out to be renewed, or to have ended. */
  playerHooks(onAccountChange?: () => void): PlayerHooks {
    return {
      // Null covers both a source without a stored secret and one whose secret holds no stream
      // credentials.
      credentials: async (sourceId) =>
        (await readSourceSecret(this.deps.secrets, sourceId))?.streamCredentials ?? null,
      connections: (sourceId) => this.connectionsOf(sourceId, onAccountChange),
      onAttempt: (variantId, report) => this.recordAttempt(variantId, report),
      onStarted: (item, variantId) => this.recordStart(item, variantId),
    };
  }

  /** Null for a source that is not a panel account. */
  async connectionsOf(sourceId: string, onAccountChange?: () => void): Promise<ConnectionCount | null> {
    const origin = (await readSourceSecret(this.deps.secrets, sourceId))?.origin;
    if (origin?.kind !== 'xtream') return null;
    const { baseUrl, username, password } = origin;
    const panel = new XtreamProvider(
      { baseUrl, credentials: { username, password } },
      { http: this.http, connectivity: null },
    );
    // Read before the panel is asked, since saveSubscription later compares against it. Read
    // afterwards, it could already be the account of an import that ran meanwhile, and the older
    // answer would overwrite it.
    const known = (await this.deps.store.sources.get(sourceId))?.account;
    // A failure here goes to the caller, and nothing is saved.
    const account = await panel.authenticate();
    if (known) {
      // The count below is returned without waiting for this write. The callback runs only if the
      // account was really replaced.
      inBackground(this.deps.logger, 'account_not_saved', async () => {
        if (await this.saveSubscription(sourceId, known, account)) onAccountChange?.();
      });
    }
    return { max: account.maxConnections, active: account.activeConnections };
  }

  /** Leaves the connections as the last import read them: those in use may be this player's own. */
  private async saveSubscription(
    sourceId: string,
    known: SourceAccount,
    { status, expiresAt }: Pick<SourceAccount, 'status' | 'expiresAt'>,
  ): Promise<boolean> {
    // An answer that says nothing about the subscription arrives as an unknown status without an
    // end. Saving it would wipe what is known. A known status without an end does count: it can be
    // a renewal with no end date.
    const isSilent = status === 'unknown' && expiresAt === null;
    if (isSilent || (status === known.status && expiresAt === known.expiresAt)) return false;
    // Passes the account that was read earlier along with the new one, so that a row changed or
    // removed in between is left alone. False then means that nothing was saved.
    return this.deps.store.sources.replaceAccount(sourceId, known, { ...known, status, expiresAt });
  }

  private async isLocked(channelId: string): Promise<boolean> {
    const channel = await this.deps.store.library.getChannel(channelId);
    // A channel that isn't in the store counts as unlocked. Comparing with false keeps a missing
    // callback from locking anything.
    return channel?.adult === true && this.deps.adultUnlocked?.() === false;
  }

  private async variantsOf(channelId: string): Promise<(PlayVariant & { archiveDays: number })[]> {
    const { library } = this.deps;
    const [ranked, sources] = await Promise.all([library.rankedVariants(channelId), library.sources()]);
    // Keeps the ranked order, which is the order of the versions in the request. archiveDays goes
    // along for the replay request, which has to know how long each version is kept.
    return ranked.map(({ variant }) => {
      const { id, sourceId, locator, headers, archiveDays } = variant;
      const sourceName = sources.find((source) => source.id === sourceId)?.name ?? 'Source';
      return { id, sourceId, locator, headers, archiveDays, label: labelOf(variant, sourceName) };
    });
  }

  private recordAttempt(variantId: string, report: AttemptReport): void {
    // A downloaded copy is not a version from a source, so there are no attempt statistics to keep
    // for it.
    if (isDownload(variantId)) return;
    inBackground(this.deps.logger, 'attempt_not_recorded', () =>
      this.deps.store.variants.recordAttempt(variantId, { ...report, at: this.now() }),
    );
  }

  private recordStart(item: PlayItem, variantId: string): void {
    // A replay is stored as a movie under its own id, so without this return it would show up
    // among the recent movies.
    if (isReplayItem(item)) return;
    const { store, library } = this.deps;
    inBackground(this.deps.logger, 'history_not_recorded', () =>
      store.history.record({
        itemType: item.kind,
        itemId: item.id,
        variantId: isDownload(variantId) ? null : variantId,
        watchedAt: this.now(),
      }),
    );
    inBackground(this.deps.logger, 'session_not_saved', () =>
      library.saveSession({ lastChannelId: item.id }),
    );
    // Needs no error handling, as started never rejects. Films stay out of the watch log.
    if (item.kind === 'live') void this.watchLogger.started(item.id);
  }
}

function labelOf({ quality, codec, audioVersion, backup }: Variant, sourceName: string): string {
  // Parts that are null leave no gap: a backup with no quality or codec reads "Maison · Secours".
  return dottedLine(sourceName, quality, codec, audioVersion, backup ? 'Secours' : null);
}

function isDownload(variantId: string): boolean {
  return variantId.startsWith(LOCAL_VARIANT_PREFIX);
}
