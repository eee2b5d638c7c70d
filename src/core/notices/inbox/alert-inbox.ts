import { type Clock, Emitter, MINUTE_MS } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { type InboxEntry, type InboxState, inboxStateFrom, withEntry } from './inbox-state';

const INBOX_KEY = 'notices.inbox';
/** Phones correct their clock by less all the time. */
const CLOCK_STEP_MS = MINUTE_MS;

/** The latest notices given to the user, whether or not the phone showed them. */
export class AlertInbox {
  private readonly changes = new Emitter();

  constructor(private readonly deps: { kv: KeyValueRepository; now: Clock }) {}

  /** The newest first. */
  async list(): Promise<InboxEntry[]> {
    return (await this.read()).entries;
  }

  async unread(): Promise<number> {
    const { entries, seenAt } = await this.read();
    return entries.filter(({ at }) => at > seenAt).length;
  }

  add(entry: InboxEntry): Promise<void> {
    return this.change((state) => ({ ...state, entries: withEntry(state.entries, entry) }));
  }

  markSeen(): Promise<void> {
    return this.change((state) => ({ ...state, seenAt: this.now() }));
  }

  /** The listener is called after every stored write. */
  onChange(listener: () => void): () => void {
    return this.changes.subscribe(listener);
  }

  now(): number {
    return this.deps.now();
  }

  private async read(): Promise<InboxState> {
    return this.stateFrom(await this.deps.kv.get(INBOX_KEY));
  }

  private async change(next: (state: InboxState) => InboxState): Promise<void> {
    await this.deps.kv.update(INBOX_KEY, (stored) => next(this.stateFrom(stored)));
    this.changes.emit();
  }

  /** A time ahead is from before the clock was set back. Until then, it would stay unread, or hide what is. */
  private stateFrom(stored: unknown): InboxState {
    const { entries, seenAt } = inboxStateFrom(stored);
    const now = this.now();
    const inPast = (time: number) => (time > now + CLOCK_STEP_MS ? now - 1 : time);
    return { entries: entries.map((entry) => ({ ...entry, at: inPast(entry.at) })), seenAt: inPast(seenAt) };
  }
}
