import { Emitter, type Logger, orNull } from '@/core/base';
import { withScoreHidden } from '@/core/catalogue';
import { readHiddenScores, saveScoreHidden } from '@/core/library';
import type { KeyValueRepository } from '@/core/store';

/**
 * The replays whose score the user doesn't want to see. A choice shows at once, and is saved in the
 * background.
 */
export class HiddenScores {
  private readonly changes = new Emitter();
  /** The choices made since the app started, oldest first. They override whatever is read from the store. */
  private readonly choices: { key: string; hidden: boolean }[] = [];
  /** Null until the first read has ended. */
  private keys: readonly string[] | null = null;

  constructor(
    private readonly kv: KeyValueRepository,
    private readonly logger?: Logger,
  ) {}

  readonly subscribe = (listener: () => void) => this.changes.subscribe(listener);

  readonly getSnapshot = () => this.keys;

  async load(): Promise<void> {
    const stored = await orNull(() => readHiddenScores(this.kv), this.logger, 'hidden_scores_unread');
    const known = stored ?? this.keys ?? [];
    this.publish(this.choices.reduce((keys, { key, hidden }) => withScoreHidden(keys, key, hidden), known));
  }

  async setHidden(key: string, hidden: boolean): Promise<void> {
    this.choices.push({ key, hidden });
    this.publish(withScoreHidden(this.keys ?? [], key, hidden));
    await orNull(() => saveScoreHidden(this.kv, key, hidden), this.logger, 'hidden_score_unsaved');
  }

  private publish(keys: readonly string[]): void {
    this.keys = keys;
    this.changes.emit();
  }
}
