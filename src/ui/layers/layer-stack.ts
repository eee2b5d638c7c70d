/*
 * Holds the open layers in a sorted array that is replaced, not changed. `put` and `remove` build
 * the next array and hand it to `publish`, which stores it before it emits, so a listener that
 * calls `getSnapshot` reads the new order.
 */
import type { ReactNode } from 'react';
import { Emitter } from '@/core/base';

export type LayerEntry = { id: string; level: number; isModal: boolean; content: ReactNode };

/** The open layers from bottom to top: by level, then in the order they opened. */
export class LayerStack {
  private entries: readonly LayerEntry[] = [];
  private readonly changes = new Emitter();

  readonly getSnapshot = (): readonly LayerEntry[] => this.entries;

  readonly subscribe = (listener: () => void): (() => void) => this.changes.subscribe(listener);

  put(entry: LayerEntry): void {
    if (this.entries.some(({ id, level }) => id === entry.id && level === entry.level)) {
      this.publish(this.entries.map((open) => (open.id === entry.id ? entry : open)));
      return;
    }
    const others = this.entries.filter(({ id }) => id !== entry.id);
    // The entries are sorted, so these are the first ones of `others`, and their count is where
    // the rest begins. A new 70 put into [70, 80] gives [70, 70, 80].
    const below = others.filter(({ level }) => level <= entry.level);
    this.publish([...below, entry, ...others.slice(below.length)]);
  }

  remove(id: string): void {
    this.publish(this.entries.filter((open) => open.id !== id));
  }

  private publish(entries: readonly LayerEntry[]): void {
    this.entries = entries;
    this.changes.emit();
  }
}
