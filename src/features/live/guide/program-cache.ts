import { Emitter } from '@/core/base';
import type { Program } from '@/core/store';

export type RowProgramsState =
  { state: 'ready'; programs: readonly Program[] } | { state: 'failed' } | { state: 'loading' };

/** By guide channel id. A row that is absent is still loading. */
export type GuidePrograms = ReadonlyMap<string, RowProgramsState>;

const NO_PROGRAMS: RowProgramsState = { state: 'ready', programs: [] };
const FAILED: RowProgramsState = { state: 'failed' };
const LOADING: RowProgramsState = { state: 'loading' };

export function rowPrograms(epgChannelId: string | null, cache: GuidePrograms): RowProgramsState {
  return epgChannelId === null ? NO_PROGRAMS : (cache.get(epgChannelId) ?? LOADING);
}

type GuideProgramCacheDeps = {
  read(epgChannelIds: readonly string[]): Promise<ReadonlyMap<string, readonly Program[]>>;
  onFailure(error: unknown): void;
};

/** The programmes of one time range, read as their rows come near the screen. */
export class GuideProgramCache {
  private readonly changes = new Emitter();
  private rows: GuidePrograms = new Map();
  /**
   * The rows that are loaded, failed or pending. A result is ignored if this set was replaced after it was
   * requested.
   */
  private asked = new Set<string>();
  private version = 0;

  constructor(private readonly deps: GuideProgramCacheDeps) {}

  readonly subscribe = (listener: () => void): (() => void) => this.changes.subscribe(listener);

  readonly getSnapshot = (): GuidePrograms => this.rows;

  /** Each row is read once for each version of the library, and keeps its programmes while it is read again. */
  async request(epgChannelIds: readonly string[], version: number): Promise<void> {
    if (version !== this.version) this.asked = new Set();
    this.version = version;
    const { asked } = this;
    const ids = [...new Set(epgChannelIds)].filter((id) => !asked.has(id));
    if (ids.length === 0) return;
    for (const id of ids) asked.add(id);
    try {
      const answer = await this.deps.read(ids);
      if (asked === this.asked) this.write(ids, (id) => ({ state: 'ready', programs: answer.get(id) ?? [] }));
    } catch (error) {
      this.deps.onFailure(error);
      const unknown = ids.filter((id) => this.rows.get(id)?.state !== 'ready');
      if (asked === this.asked) this.write(unknown, () => FAILED);
    }
  }

  readonly retry = (epgChannelId: string): Promise<void> => {
    this.asked.delete(epgChannelId);
    this.write([epgChannelId], () => LOADING);
    return this.request([epgChannelId], this.version);
  };

  private write(ids: readonly string[], stateOf: (id: string) => RowProgramsState): void {
    const rows = new Map(this.rows);
    for (const id of ids) rows.set(id, stateOf(id));
    this.rows = rows;
    this.changes.emit();
  }
}
