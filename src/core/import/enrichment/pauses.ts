import type { Store } from '@/core/store';
import type { EnrichmentDeps } from './enrichment-deps';
import { ERROR_STRIKES_BEFORE_PAUSE, MAX_PAUSE_MS, probePauseMs } from './probe-policy';

const BACKOFF_KEY = 'vod-audio-backoff';
const PAUSES_KEY = 'vod-audio-pauses';
const OUTAGE_LIFTED_KEY = 'vod-probe-outage-lifted';
const NO_TRACKS_RECHECKED_KEY = 'vod-probe-no-tracks-rechecked';
const RETIRED_KEY = 'vod-audio-probed';

type PauseDeps = Pick<EnrichmentDeps, 'store' | 'now'>;

/** Counts the consecutive failures of one pass. */
export class Strikes {
  private count = 0;

  get isOut(): boolean {
    return this.count >= ERROR_STRIKES_BEFORE_PAUSE;
  }

  /** A file that fails once more says nothing about its panel. */
  note(hasFailed: boolean, isRetry = false): void {
    if (!hasFailed) this.count = 0;
    else if (!isRetry) this.count++;
  }
}

export async function isPaused({ store, now }: PauseDeps): Promise<boolean> {
  const until = await store.kv.get(BACKOFF_KEY);
  if (typeof until !== 'number') return false;
  const leftMs = until - now();
  // More than the longest pause is left when the phone's date was ahead, and has been set right.
  return leftMs > 0 && leftMs <= MAX_PAUSE_MS;
}

/** Each consecutive pause is longer; a batch that makes progress resets the count. */
export async function rememberProbePause(
  { store, now }: PauseDeps,
  paused: boolean,
  workCount: number,
): Promise<void> {
  if (paused) {
    const pauses = await store.kv.update(
      PAUSES_KEY,
      (stored) => (typeof stored === 'number' ? stored : 0) + 1,
    );
    await store.kv.set(BACKOFF_KEY, now() + probePauseMs(pauses));
  } else if (workCount > 0) {
    await store.kv.delete(PAUSES_KEY);
  }
}

/** Drops, once, the pauses and negative results that a stored library may carry from before. */
export async function forgetOutdatedResults({ store }: PauseDeps): Promise<void> {
  await liftOutagePause(store);
  await recheckNoTracks(store);
  await store.kv.delete(RETIRED_KEY);
}

async function liftOutagePause({ kv, library }: Store): Promise<void> {
  if (await kv.get(OUTAGE_LIFTED_KEY)) return;
  await kv.delete(BACKOFF_KEY);
  await kv.delete(PAUSES_KEY);
  await library.forgetHeaderProbeErrors();
  await kv.set(OUTAGE_LIFTED_KEY, true);
}

async function recheckNoTracks({ kv, library }: Store): Promise<void> {
  if (await kv.get(NO_TRACKS_RECHECKED_KEY)) return;
  await library.forgetHeaderProbes('no-tracks');
  await kv.set(NO_TRACKS_RECHECKED_KEY, true);
}
