import { cycleThrough, hash } from '@test/stand-ins/random';

export type Published<Item> = { item: Item; at: number; turn: number };

/**
 * Publishes the items in turn, one every `stepMs` or so, for ever: each once, the newest first. An item
 * keeps its time and its `turn` from one request to the next, and the feed is recent on any day.
 */
export function rotate<Item>(items: readonly Item[], stepMs: number, now: number): Published<Item>[] {
  return items.map((_, age) => {
    const turn = Math.floor(now / stepMs) - age;
    return { item: cycleThrough(items, turn), at: turn * stepMs - (hash(turn) % (stepMs / 4)), turn };
  });
}
