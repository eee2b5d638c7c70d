import { Emitter, isRecord } from '@/core/base';

/** Languages. A key is present only once the user has chosen; a null `subtitle` means turned off. */
export type TrackChoice = {
  audio?: string;
  subtitle?: string | null;
  /** For a series, the tracks that were chosen. */
  audioId?: string;
  subtitleId?: string;
  /** For a series, what was heard with those subtitles: they only suit episodes that have it. Empty if unknown. */
  sound?: string;
};

/** Episodes share the entry of their series. */
type Entry = [itemId: string, choice: TrackChoice];

const DEFAULT_CAPACITY = 200;

/** The languages the user picked by hand, for the most recent items. */
export class TrackMemory {
  private choices = new Map<string, TrackChoice>();
  private readonly changes = new Emitter();

  constructor(readonly capacity = DEFAULT_CAPACITY) {}

  remember(itemId: string, choice: TrackChoice): void {
    this.putLast(itemId, choice);
    this.trim();
    this.changes.emit();
  }

  recall(itemId: string): TrackChoice | null {
    return this.choices.get(itemId) ?? null;
  }

  /** Least recently written first. */
  entries(): Entry[] {
    return [...this.choices];
  }

  /** Merges in a stored list. Choices made since the app started win, and count as newer. */
  restore(value: unknown): void {
    if (!Array.isArray(value)) return;
    const ofThisRun = this.choices;
    this.choices = new Map(value.map(parseEntry).filter((entry) => entry !== null));
    for (const [itemId, choice] of ofThisRun) this.putLast(itemId, choice);
    this.trim();
  }

  subscribe(listener: () => void): () => void {
    return this.changes.subscribe(listener);
  }

  private putLast(itemId: string, choice: TrackChoice): void {
    const merged = { ...this.choices.get(itemId), ...choice };
    this.choices.delete(itemId);
    this.choices.set(itemId, merged);
  }

  private trim(): void {
    for (const oldest of this.choices.keys()) {
      if (this.choices.size <= this.capacity) return;
      this.choices.delete(oldest);
    }
  }
}

function parseEntry(value: unknown): Entry | null {
  if (!Array.isArray(value) || value.length !== 2) return null;
  const [itemId, stored]: unknown[] = value;
  if (typeof itemId !== 'string' || !isRecord(stored)) return null;

  const { audio, subtitle } = stored;
  const choice: TrackChoice = {};
  if (typeof audio === 'string') choice.audio = audio;
  else if (audio !== undefined) return null;
  if (typeof subtitle === 'string' || subtitle === null) choice.subtitle = subtitle;
  else if (subtitle !== undefined) return null;
  for (const key of ['audioId', 'subtitleId', 'sound'] as const) {
    const text = stored[key];
    if (typeof text === 'string') choice[key] = text;
  }
  return [itemId, choice];
}
