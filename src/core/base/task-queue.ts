/** Runs tasks one at a time, in the order they came. A task that fails only fails its own caller. */
export class TaskQueue {
  private tail: Promise<unknown> = Promise.resolve();

  enqueue<T>(task: () => Promise<T>): Promise<T> {
    const outcome = this.tail.then(task);
    this.tail = outcome.then(ignore, ignore);
    return outcome;
  }
}

function ignore(): void {}
