import { Emitter, uniqueBy } from '@/core/base';
import { loadedSize } from './page-rules';

export type PageWindow = { offset: number; limit: number };

/** Without a `total`, the list ends with its first page that isn't full. */
export type Page<Item> = { items: readonly Item[]; total?: number };

export type PagedState<Item> = { items: readonly Item[]; loading: boolean; failed: boolean };

type PagedListDeps<Item> = {
  pageSize: number;
  readPage(window: PageWindow): Promise<Page<Item>>;
  onFailure(error: unknown): void;
};

/** A long list that is read a page at a time. Only the read started last counts. */
export class PagedList<Item extends { id: string }> {
  private readonly changes = new Emitter();
  private state: PagedState<Item> = { items: [], loading: true, failed: false };
  /** More than there are items when the order shifted between two pages and some came twice. */
  private received = 0;
  private total: number | undefined;
  private hasMore = false;
  private latest = 0;

  constructor(private readonly deps: PagedListDeps<Item>) {}

  readonly subscribe = (listener: () => void): (() => void) => this.changes.subscribe(listener);

  readonly getSnapshot = (): PagedState<Item> => this.state;

  /** Reloads everything loaded so far, which stays shown until the result replaces it. */
  readonly reload = (): Promise<void> =>
    this.read({ offset: 0, limit: loadedSize(this.received, this.deps.pageSize) });

  readonly loadMore = async (): Promise<void> => {
    if (this.hasMore && !this.state.loading)
      await this.read({ offset: this.received, limit: this.deps.pageSize });
  };

  private async read({ offset, limit }: PageWindow): Promise<void> {
    const token = ++this.latest;
    this.publish({ ...this.state, loading: true });
    try {
      const page = await this.deps.readPage({ offset, limit });
      if (token !== this.latest) return;
      this.received = offset + page.items.length;
      this.total = page.total ?? this.total;
      this.hasMore = page.items.length >= limit && this.received < (this.total ?? Number.POSITIVE_INFINITY);
      const items =
        offset === 0 ? page.items : uniqueBy([...this.state.items, ...page.items], ({ id }) => id);
      this.publish({ items, loading: false, failed: false });
    } catch (error) {
      this.deps.onFailure(error);
      if (token === this.latest) this.publish({ ...this.state, loading: false, failed: true });
    }
  }

  private publish(state: PagedState<Item>): void {
    this.state = state;
    this.changes.emit();
  }
}
