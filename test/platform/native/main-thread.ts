/** The phone's main thread, where the native player lives: what the scripts order waits there for its turn. */
export class MainThread {
  private tasks: (() => void)[] = [];

  get isIdle() {
    return this.tasks.length === 0;
  }

  launch(task: () => void) {
    this.tasks.push(task);
  }

  /** Does what was ordered before this call. What that orders in turn waits again. */
  catchUp() {
    const tasks = this.tasks;
    this.tasks = [];
    for (const task of tasks) task();
  }
}

/** A property of the native player that writes the player's own report back into itself. */
export class ReportedLevel {
  private applied = 1;
  private wanted = 1;

  constructor(private readonly thread: MainThread) {}

  get() {
    return this.wanted;
  }

  set(level: number) {
    if (level === this.wanted) return;
    this.wanted = level;
    this.thread.launch(() => this.apply(level));
  }

  private apply(level: number) {
    if (level === this.applied) return;
    this.applied = level;
    this.set(level);
  }
}
