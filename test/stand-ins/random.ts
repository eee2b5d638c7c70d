/** The same numbers in, the same whole number out: what looks like chance can be worked out again. */
export function hash(...numbers: number[]): number {
  let mixed = 0x811c9dc5;
  for (const number of numbers) {
    mixed = Math.imul(mixed ^ number, 0x9e3779b1);
    mixed = Math.imul(mixed ^ (mixed >>> 15), 0x85ebca6b);
    mixed ^= mixed >>> 13;
  }
  return mixed >>> 0;
}

export function hashText(text: string): number {
  let mixed = 0;
  for (let index = 0; index < text.length; index++)
    mixed = (Math.imul(mixed, 31) + text.charCodeAt(index)) | 0;
  return hash(mixed);
}

export function cycleThrough<T>(choices: readonly T[], index: number): T {
  return choices[index % choices.length] as T;
}

/** A row of draws that depends on its seeds alone. */
export class Dice {
  private readonly seed: number;
  private draws = 0;

  constructor(...seeds: number[]) {
    this.seed = hash(...seeds);
  }

  /** From `min` up to, but without, `max`. */
  between(min: number, max: number): number {
    return min + (hash(this.seed, this.draws++) / 2 ** 32) * (max - min);
  }

  /** From `min` to `max`, both included. */
  whole(min: number, max: number): number {
    return Math.floor(this.between(min, max + 1));
  }

  chance(share: number): boolean {
    return this.between(0, 1) < share;
  }

  pick<T>(choices: readonly T[]): T {
    return cycleThrough(choices, this.whole(0, choices.length - 1));
  }
}
