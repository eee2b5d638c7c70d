import { Emitter, type Logger, orNull } from '@/core/base';
import { withScoreHidden } from '@/core/catalogue';
import { readHiddenScores, saveScoreHidden } from '@/core/library';
import type { KeyValueRepository } from '@/core/store';

/** The replays whose score the user doesn't want to see. A choice shows at once, and is saved behind it. */
export class HiddenScores {
  private readonly changes = new Emitter();
  /** This run's choices, the oldest first. They hold over whatever a read brings. */
  private readonly choices: { key: string; hidden: boolean }[] = [];
  private keys: readonly string[] = [];

  constructor(
    private readonly kv: KeyValueRepository,
    private readonly logger?: Logger,
  ) {}

  readonly subscribe = (listener: () => void) => this.changes.subscribe(listener);

  readonly getSnapshot = () => this.keys;

  async load(): Promise<void> {
    const stored = await orNull(() => readHiddenScores(this.kv), this.logger, 'hidden_scores_unread');
    if (!stored) return;
    this.publish(this.choices.reduce((keys, { key, hidden }) => withScoreHidden(keys, key, hidden), stored));
  }

  async setHidden(key: string, hidden: boolean): Promise<void> {
    this.choices.push({ key, hidden });
    this.publish(withScoreHidden(this.keys, key, hidden));
    await orNull(() => saveScoreHidden(this.kv, key, hidden), this.logger, 'hidden_score_unsaved');
  }

  private publish(keys: readonly string[]): void {
    this.keys = keys;
    this.changes.emit();
  }
}
