/** A binary min-heap: returns the smallest string first, without blocking the event loop to sort them all. */
export class TextHeap {
  /** The text at `place` is no greater than those at `2 * place + 1` and `2 * place + 2`. */
  private readonly texts: string[] = [];

  get first(): string | undefined {
    return this.texts[0];
  }

  add(text: string): void {
    let place = this.texts.push(text) - 1;
    while (place > 0 && this.liftIfSmaller(place)) place = parentOf(place);
  }

  removeFirst(): void {
    const last = this.texts.pop();
    if (last === undefined || this.texts.length === 0) return;
    this.texts[0] = last;
    let place = this.smallerChildOf(0);
    while (this.liftIfSmaller(place)) place = this.smallerChildOf(place);
  }

  /** Swaps a text with its parent. False when they are in order, or there is no such text. */
  private liftIfSmaller(place: number): boolean {
    const text = this.texts[place];
    const parent = this.texts[parentOf(place)];
    if (text === undefined || parent === undefined || text >= parent) return false;
    this.texts[place] = parent;
    this.texts[parentOf(place)] = text;
    return true;
  }

  private smallerChildOf(place: number): number {
    const leftPlace = 2 * place + 1;
    const left = this.texts[leftPlace];
    const right = this.texts[leftPlace + 1];
    return left !== undefined && right !== undefined && right < left ? leftPlace + 1 : leftPlace;
  }
}

function parentOf(place: number): number {
  return (place - 1) >> 1;
}
