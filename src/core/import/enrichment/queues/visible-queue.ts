import type { VodKind } from '@/core/store';

export type VisibleWork = { kind: VodKind; id: string };

const DEFAULT_CAPACITY = 120;

/** The works that screens have shown: those of the latest report first, in its order. */
export class VisibleQueue {
  /** The newest is last. */
  private readonly works = new Map<string, VisibleWork>();

  constructor(private readonly capacity = DEFAULT_CAPACITY) {}

  get size(): number {
    return this.works.size;
  }

  add(works: readonly VisibleWork[]): void {
    for (const work of works.filter(({ id }) => id !== '').reverse()) {
      this.works.delete(keyOf(work));
      this.works.set(keyOf(work), work);
    }
    for (const oldest of this.works.keys()) {
      if (this.works.size <= this.capacity) break;
      this.works.delete(oldest);
    }
  }

  next(): VisibleWork | null {
    const newest = [...this.works.values()].at(-1);
    if (newest) this.works.delete(keyOf(newest));
    return newest ?? null;
  }
}

function keyOf({ kind, id }: VisibleWork): string {
  return `${kind}:${id}`;
}
