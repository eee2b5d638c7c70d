import { newPlayerId, PICKS_IDENTITY_KEY, type PicksIdentity, readIdentity } from './identity';
import type { PicksContext } from './picks-deps';

/** The player's identity, generated on first use. */
export class StoredIdentity {
  /** Kept until the store has it, so that a failed write never turns one player into two. */
  private unsaved: PicksIdentity | null = null;

  constructor(private readonly context: PicksContext) {}

  /** Rejects when the store can't be read: generating a new id then would lose the stored one. */
  async get(): Promise<PicksIdentity> {
    const stored = readIdentity(await this.context.kv.get(PICKS_IDENTITY_KEY));
    if (stored) return stored;
    this.unsaved ??= { playerId: (this.context.newPlayerId ?? newPlayerId)(), nickname: null };
    const drawn = this.unsaved;
    return (await this.save((current) => current ?? drawn)) ?? drawn;
  }

  async rename(nickname: string): Promise<void> {
    this.unsaved &&= { ...this.unsaved, nickname };
    await this.save((current) => (current ? { ...current, nickname } : this.unsaved));
  }

  async wipe(): Promise<void> {
    this.unsaved = null;
    await this.save(() => null);
  }

  private async save(
    change: (current: PicksIdentity | null) => PicksIdentity | null,
  ): Promise<PicksIdentity | null> {
    try {
      const saved = await this.context.kv.update(PICKS_IDENTITY_KEY, (stored) =>
        change(readIdentity(stored)),
      );
      this.unsaved = null;
      return saved;
    } catch {
      // The error stays out of the log: a database's message may quote the value it refused.
      this.context.logger?.warn('identity_not_saved');
      return null;
    }
  }
}
