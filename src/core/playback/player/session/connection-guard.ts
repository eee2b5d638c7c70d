import type { Clock } from '@/core/base';
import type { PlayerHooks } from '@/core/playback/player/player-deps';
import type { PlayerStateStore } from '@/core/playback/player/player-state';
import { checkConnection } from './connection-check';
import type { Waits } from './waits';

/** A panel goes on counting a stream for a while after this device has let go of it. */
export const GUARD_OWN_RELEASE_MS = 15_000;

type ConnectionGuardDeps = {
  connections: PlayerHooks['connections'] | undefined;
  state: PlayerStateStore;
  now: Clock;
};

/** Tells the user when the account has no free stream. It informs; the load goes ahead anyway. */
export class ConnectionGuard {
  private ownReleaseAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly deps: ConnectionGuardDeps) {}

  noteRelease(): void {
    this.ownReleaseAt = this.deps.now();
  }

  async guardConnection(sourceId: string, waits: Waits): Promise<void> {
    const { connections, state, now } = this.deps;
    if (!connections || now() - this.ownReleaseAt < GUARD_OWN_RELEASE_MS) return;

    const verdict = await checkConnection({
      read: () => connections(sourceId),
      wait: (ms) => waits.wait(ms),
      isCurrent: () => !waits.isClosed,
    });
    const connectionBlock = verdict.kind === 'taken' ? { max: verdict.max } : null;
    const isAccountFull = verdict.kind !== 'free';
    const { current } = state;
    const isKnown =
      isAccountFull === current.isAccountFull && connectionBlock?.max === current.connectionBlock?.max;
    if (!waits.isClosed && !isKnown) state.publish({ isAccountFull, connectionBlock });
  }
}
