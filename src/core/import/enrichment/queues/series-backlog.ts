import type { SourceIds } from './probe-queue';

type UntriedSeries = {
  id: string;
  /** The panels that offer it. */
  sourceIds: readonly string[];
};

/** The series without a known language. Each is tried once for as long as the app runs. */
export class SeriesBacklog {
  private waiting: UntriedSeries[] = [];
  private readonly tried = new Set<string>();
  private mayHaveGrown = true;

  constructor(private readonly load: () => Promise<UntriedSeries[]>) {}

  /** Passes over the series that a spared panel offers. */
  async next(sparedSources: SourceIds): Promise<UntriedSeries | null> {
    const series = this.take(sparedSources);
    if (series || !this.mayHaveGrown) return series;
    this.mayHaveGrown = false;
    this.waiting = (await this.load()).filter(({ id }) => !this.tried.has(id));
    return this.take(sparedSources);
  }

  putBack(series: UntriedSeries): void {
    this.tried.delete(series.id);
    this.waiting.unshift(series);
  }

  /** Makes it look for new series once the waiting ones are done. */
  expire(): void {
    this.mayHaveGrown = true;
  }

  private take(sparedSources: SourceIds): UntriedSeries | null {
    const isSpared = ({ sourceIds }: UntriedSeries) => sourceIds.some((id) => sparedSources.has(id));
    const place = this.waiting.findIndex((series) => !isSpared(series));
    const [series = null] = place < 0 ? [] : this.waiting.splice(place, 1);
    if (series) this.tried.add(series.id);
    return series;
  }
}
