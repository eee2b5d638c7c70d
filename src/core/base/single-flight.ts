/** Runs one task at a time: whoever asks while it runs gets its outcome, and starts nothing. */
export class SingleFlight<T> {
  private current: Promise<T> | null = null;

  run(task: () => Promise<T>): Promise<T> {
    this.current ??= task().finally(() => {
      this.current = null;
    });
    return this.current;
  }
}
