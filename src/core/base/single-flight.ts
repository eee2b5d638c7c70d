/** Runs one task at a time: a call made while it runs shares its result instead of starting another. */
export class SingleFlight<T> {
  private current: Promise<T> | null = null;

  run(task: () => Promise<T>): Promise<T> {
    this.current ??= task().finally(() => {
      this.current = null;
    });
    return this.current;
  }
}
