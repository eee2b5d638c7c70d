/** The series without a known language. Each is tried once for as long as the app runs. */
export class SeriesBacklog {
  /** The next is last. */
  private waiting: string[] = [];
  private readonly tried = new Set<string>();
  private mayHaveGrown = true;

  /** `load` returns all of them, or those that one source offers. */
  constructor(private readonly load: (sourceId?: string) => Promise<string[]>) {}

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

  /** Leaves out the source's series until `expire`: `id`, which was handed out, and those that wait. */
  async putOff(id: string, sourceId: string): Promise<void> {
    const ofSource = new Set(await this.load(sourceId));
    this.waiting = this.waiting.filter((waitingId) => !ofSource.has(waitingId));
    this.tried.delete(id);
  }

  /** Makes it look for new series once the waiting ones are done. */
  expire(): void {
    this.mayHaveGrown = true;
  }
}
