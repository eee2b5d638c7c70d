import type { Logger } from '@/core/base';
import type { DecoratedChannel, LibraryService } from '@/core/library';
import { resolveZapList, type ZapService, type ZapSession } from '@/core/playback';
import { createValueStore, type FollowedStore } from '@/state/stores/value-store';

const CATEGORY_FALLBACK_LIMIT = 40;
const NO_CHANNELS: Channels = [];

type Channels = readonly DecoratedChannel[];

export type ZapListDeps = {
  library: Pick<LibraryService, 'liveChannels'>;
  zapService: Pick<ZapService, 'onAirList' | 'scanHealth'>;
  logger: Logger;
};

/** Decides which channels zapping goes through, and tells both the session and the screens. */
export class ZapListKeeper {
  private readonly published = createValueStore(NO_CHANNELS);

  readonly list: FollowedStore<Channels> = this.published;

  constructor(
    private readonly session: ZapSession<DecoratedChannel>,
    private readonly deps: ZapListDeps,
  ) {}

  clear(): void {
    this.publish(NO_CHANNELS, null);
  }

  /**
   * The list that the channel was picked from applies at once. A list loaded as a fallback only applies while
   * `isWanted`.
   */
  buildAround(current: DecoratedChannel, shown: Channels | undefined, isWanted: () => boolean): void {
    const list = resolveZapList({ shown: shown ?? this.session.channels, onAir: [], current });
    this.publish(list, current.id);
    this.complete(list.length > 0 ? this.avoidUnhealthy(list, current.id) : this.fallBack(current, isWanted));
  }

  /**
   * For when the adult lock closes: a zap shows the name of the channel that it reaches. An adult channel that
   * plays on can still be left, for what is on air if need be.
   */
  dropAdult(playingId: string | null): void {
    const { channels } = this.session;
    const shown = channels.filter(({ adult }) => !adult);
    if (shown.length === channels.length) return;
    this.publish(shown, playingId);
    if (playingId && shown.length < 2) this.complete(this.replaceWithOnAir(shown, playingId));
  }

  private complete(list: Promise<void>): void {
    list.catch((error: unknown) => this.deps.logger.debug('zap_list_incomplete', { error }));
  }

  private async replaceWithOnAir(left: Channels, playingId: string): Promise<void> {
    const picks = await this.deps.zapService.onAirList();
    if (this.session.channels !== left) return;
    const current = left.find(({ id }) => id === playingId) ?? null;
    const list = resolveZapList({ shown: [], onAir: picks.map(({ channel }) => channel), current });
    this.publish(list, playingId);
    await this.avoidUnhealthy(list, playingId);
  }

  private async fallBack(current: DecoratedChannel, isWanted: () => boolean): Promise<void> {
    const picks = await this.deps.zapService.onAirList();
    if (!isWanted()) return;
    let list = resolveZapList({ shown: [], onAir: picks.map(({ channel }) => channel), current });
    if (list.length === 0) {
      const query = { category: current.category, limit: CATEGORY_FALLBACK_LIMIT };
      const shown = await this.deps.library.liveChannels(query);
      if (!isWanted()) return;
      list = resolveZapList({ shown, onAir: [], current });
    }
    this.publish(list, current.id);
    await this.avoidUnhealthy(list, current.id);
  }

  private avoidUnhealthy(list: Channels, playingId: string): Promise<void> {
    return this.deps.zapService.scanHealth({
      ids: list.map(({ id }) => id),
      playingId,
      onUnhealthy: (ids) => this.session.setAvoided(ids),
      isCurrent: () => this.session.channels === list,
    });
  }

  private publish(list: Channels, playingId: string | null): void {
    this.session.setList(list, playingId);
    this.published.set(list.length > 0 ? list : NO_CHANNELS);
  }
}
