import type { Logger, Timers } from '@/core/base';
import type { PlayerController, PlayerState } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import { MIN_RESUME_MS } from '@/core/vod';

const SAVE_INTERVAL_MS = 8000;
// An episode saved before it counts as begun would pass for one that is over, and be skipped.
const MIN_SAVED_POSITION_MS = { movie: 15_000, 'series-episode': MIN_RESUME_MS };

type ProgressSaverDeps = {
  player: Pick<PlayerController, 'getState' | 'subscribe'>;
  vod: Pick<IvroServices['vod'], 'saveProgress'>;
  timers: Timers;
  logger: Logger;
  refresh(): void;
};

type Save = { itemId: string; positionMs: number; isWritten: Promise<boolean> };

/** Saves the playback position of a film or an episode. */
export class ProgressSaver {
  private last: Save | null = null;

  constructor(private readonly deps: ProgressSaverDeps) {}

  /** Saves at regular intervals, and once more when the next title or the sleep timer ends an item. */
  start(): () => void {
    const { player, timers } = this.deps;
    let previous = player.getState();
    const stopSaving = timers.every(SAVE_INTERVAL_MS, () => void this.save(player.getState()));
    const stopFollowing = player.subscribe(() => {
      const left = previous;
      previous = player.getState();
      if (previous.item?.id !== left.item?.id) this.persistProgress(left);
    });
    return () => {
      stopSaving();
      stopFollowing();
    };
  }

  /** Saves now, and makes the screens reload. */
  persistProgress(state = this.deps.player.getState()): void {
    void this.save(state).then((isWritten) => isWritten && this.deps.refresh());
  }

  private async save(state: PlayerState): Promise<boolean> {
    const { item, positionMs, durationMs } = state;
    if (!item || item.kind === 'live' || positionMs < MIN_SAVED_POSITION_MS[item.kind]) return false;
    // If a paused film were saved again and again, its newer timestamp would override what was since watched
    // on another device.
    if (this.last?.itemId === item.id && this.last.positionMs === positionMs) return this.last.isWritten;

    const isWritten = this.deps.vod.saveProgress(item.kind, item.id, positionMs, durationMs).then(
      () => true,
      (error: unknown) => {
        this.last = null;
        this.deps.logger.warn('progress_not_saved', { error });
        return false;
      },
    );
    this.last = { itemId: item.id, positionMs, isWritten };
    return isWritten;
  }
}
