import { awaitsPanel, type LanguageState } from '@/core/import/enrichment/probe-policy';
import type { Variant } from '@/core/store';
import type { FilmQueues } from './film-queues';
import type { QueuedFilm } from './probe-queue';

export type FilmPass = 'header' | 'panel';

/** The library's films, cached for one run: loaded once, then kept up to date as languages are learnt. */
export class VodRowsCache {
  private queues: FilmQueues | null = null;
  private generation = 0;
  // Outlives `invalidate`: a film that fails is not asked twice in one run.
  private readonly handedOut = { header: new Set<string>(), panel: new Set<string>() };

  constructor(private readonly load: () => Promise<FilmQueues>) {}

  async next(pass: FilmPass, skippedSources?: ReadonlySet<string>): Promise<QueuedFilm | null> {
    const queue = (await this.get())[pass];
    let film = queue.next(skippedSources);
    while (film && this.handedOut[pass].has(film.id)) film = queue.next(skippedSources);
    if (film) this.handedOut[pass].add(film.id);
    return film;
  }

  /** For a film whose header could not be read yet. */
  putBack(file: Variant, isRetry: boolean): void {
    this.handedOut.header.delete(file.id);
    this.queues?.header.add({ ...file, isRetry });
  }

  noteAnswer(pass: FilmPass, sourceId: string, hasFailed: boolean): void {
    this.queues?.[pass].noteAnswer(sourceId, hasFailed);
  }

  /** `file` is the entry as it was before `change` was stored. */
  patch(file: Variant, change: LanguageState): void {
    if (file.kind !== 'movie') return;
    this.queues?.tally.add(file, -1);
    this.queues?.tally.add({ ...change, rawGroup: file.rawGroup });
  }

  /** For a file whose header gave no language. */
  referToPanel(file: Variant): void {
    if (file.kind === 'movie' && awaitsPanel(file))
      this.queues?.panel.add({ ...file, isRetry: file.languageStatus === 'error' });
  }

  invalidate(): void {
    this.queues = null;
    this.generation++;
  }

  private async get(): Promise<FilmQueues> {
    if (this.queues) return this.queues;
    const { generation } = this;
    const queues = await this.load();
    // Entries that changed during the load may be missing from it.
    if (generation === this.generation) this.queues = queues;
    return queues;
  }
}
