import { Emitter, orNull } from '@/core/base';
import type { Feed, FeedReader, FeedRequest } from './worker-reader';

/** A feed that screens subscribe to: it notifies its listeners whenever a refresh returns a new object. */
export class FeedService<F extends Feed> {
  private readonly changes = new Emitter<F | null>();
  private reported: F | null = null;

  constructor(private readonly reader: FeedReader<F>) {}

  current(): F | null {
    return this.reader.cached();
  }

  subscribe(listener: (feed: F | null) => void): () => void {
    return this.changes.subscribe(listener);
  }

  async refresh(request?: FeedRequest): Promise<F | null> {
    const feed = await orNull(() => this.reader.latest(request));
    if (feed !== this.reported) {
      this.reported = feed;
      this.changes.emit(feed);
    }
    return feed;
  }
}
