import { type PlayRequest, seriesIdOfEpisode, TaskQueue } from '@/core/base';
import { saveArtwork } from './artwork';
import { isHeld, newDownloadRow, type SeriesPlace } from './download-row';
import type { DownloadState } from './download-state';
import { followTitles } from './follow-titles';
import type { EpisodeRef } from './next-episodes';
import { admitOneMore } from './space';
import type { TransferQueue } from './transfer-queue';
import { pickDownloadVariant } from './variant-choice';

type Refusal =
  | { reason: 'unsupported' | 'unavailable' | 'unplayable' }
  | { reason: 'quota' | 'space'; missingBytes: number };

/** On a refusal, `added` counts the titles that came before it. */
export type EnqueueResult =
  { ok: true; added: number; already: number } | ({ ok: false; added: number } & Refusal);

export type RequestFactory = () => Promise<PlayRequest | null>;

/** `refs` are in the order of the factories. */
export type SeriesRefs = { seriesId: string; refs: readonly EpisodeRef[] };

/** Adds titles to the queue, each against the space that those before it have left. */
export class Intake {
  // Separate from the rows' queue: looking up a title's request must not delay a pause.
  private readonly calls = new TaskQueue();

  constructor(
    private readonly state: DownloadState,
    private readonly queue: TransferQueue,
  ) {}

  enqueue(
    factories: readonly RequestFactory[],
    variantId?: string | null,
    series?: SeriesRefs,
  ): Promise<EnqueueResult> {
    const { state, queue } = this;
    return this.calls.enqueue(async () => {
      const counts = { added: 0, already: 0 };
      try {
        for (const [index, findRequest] of factories.entries()) {
          const request = await findRequest();
          if (!request) return { ok: false, reason: 'unavailable', added: counts.added };
          const ref = series?.refs[index];
          const place = series && ref ? { ...ref, seriesId: series.seriesId } : null;
          const outcome = await state.turns.enqueue(() => this.add(request, variantId, place));
          if (typeof outcome !== 'string') return { ok: false, ...outcome, added: counts.added };
          counts[outcome]++;
        }
        return { ok: true, ...counts };
      } finally {
        state.publish();
        queue.pump();
      }
    });
  }

  private async add(
    request: PlayRequest,
    variantId: string | null | undefined,
    series: SeriesPlace | null,
  ): Promise<'added' | 'already' | Refusal> {
    const { state } = this;
    const { store, adapters, now } = state.context;
    const { item, variants } = request;
    await state.reload();
    await followTitles(state, this.queue);
    const previous = state.rowOf(item.id);
    if (previous && isHeld(previous)) return 'already';

    const choice = pickDownloadVariant(variants, { containers: adapters.containers() }, variantId);
    if (!choice) return { reason: 'unplayable' };
    // What a failed attempt left on the device is about to be deleted.
    const others = state.rows.filter((row) => row !== previous);
    const admission = admitOneMore(others, state.settings, state.freeBytes + (previous?.bytesDone ?? 0));
    if (!admission.ok) return { reason: admission.reason, missingBytes: admission.missingBytes };

    // Saved now: the download may outlive the source that this comes from.
    const seriesId = series?.seriesId ?? seriesIdOfEpisode(item.id);
    const adultIds = await store.vod.adultIds(seriesId ? 'series' : 'movie', [seriesId ?? item.id]);
    const row = newDownloadRow({ request, choice, series, adult: adultIds.size > 0, now: now() });
    if (previous) await state.deleteFilesOf(previous);
    await store.downloads.upsert(row);
    this.queue.retries.forget(item.id);
    await state.reload();
    void saveArtwork(state, row);
    return 'added';
  }
}
