import { TaskQueue } from '@/core/base';

type Lane = { queue: TaskQueue; operations: Set<AbortController>; givingWay: AbortController | null };

/** One operation at a time per source; different sources don't wait for each other. */
export class SourceQueue {
  private readonly lanes = new Map<string, Lane>();

  /** An operation that gives way is asked to abort by the next one of its source. */
  async run<T>(
    sourceId: string,
    operation: (signal: AbortSignal) => Promise<T>,
    { givesWay = false } = {},
  ): Promise<T> {
    const lane = this.lanes.get(sourceId) ?? {
      queue: new TaskQueue(),
      operations: new Set(),
      givingWay: null,
    };
    this.lanes.set(sourceId, lane);
    const controller = new AbortController();
    lane.givingWay?.abort();
    lane.givingWay = givesWay ? controller : null;
    lane.operations.add(controller);
    try {
      return await lane.queue.enqueue(() => operation(controller.signal));
    } finally {
      lane.operations.delete(controller);
      if (lane.operations.size === 0) this.lanes.delete(sourceId);
    }
  }

  /** Asks the source's running and waiting operations to abort. */
  interrupt(sourceId: string): void {
    for (const controller of this.lanes.get(sourceId)?.operations ?? []) controller.abort();
  }
}
