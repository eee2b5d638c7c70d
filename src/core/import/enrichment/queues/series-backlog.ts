/** The series without a known language. Each is tried once for as long as the app runs. */
export class SeriesBacklog {
  /** The next is last. */
  private waiting: string[] = [];
  private readonly tried = new Set<string>();
  private mayHaveGrown = true;

  constructor(private readonly load: () => Promise<string[]>) {}

  async next(): Promise<string | null> {
    if (this.waiting.length === 0 && this.mayHaveGrown) {
      this.mayHaveGrown = false;
      this.waiting = (await this.load()).filter((id) => !this.tried.has(id)).reverse();
    }
    const id = this.waiting.pop();
    if (id === undefined) return null;
    this.tried.add(id);
    return id;
  }

  putBack(id: string): void {
    this.tried.delete(id);
    this.waiting.push(id);
  }

  /** Makes it look for new series once the waiting ones are done. */
  expire(): void {
    this.mayHaveGrown = true;
  }
}
