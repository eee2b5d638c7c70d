import { MINUTE_MS } from '@/core/base';
import { DONE_RATIO, type PlaybackProgress, type Store } from '@/core/store';

/** Makes the store's `inProgress` include finished items. */
export const ANY_PROGRESS_RATIO = 1.01;
export const MIN_RESUME_MS = 30_000;

export type ResumePoint = {
  positionMs: number;
  durationMs: number | null;
  /** 0 when the length is unknown. */
  ratio: number;
  leftMin: number | null;
};

type Position = Pick<PlaybackProgress, 'positionMs' | 'durationMs'>;

/** null when the item was barely begun, or is finished. */
export function resumeOf(progress: Position | null | undefined): ResumePoint | null {
  if (!progress || progress.positionMs < MIN_RESUME_MS || isFinished(progress)) return null;
  const { positionMs, durationMs } = progress;
  const leftMin = durationMs ? Math.max(1, Math.round((durationMs - positionMs) / MINUTE_MS)) : null;
  return { positionMs, durationMs, ratio: ratioOf(progress), leftMin };
}

/**
 * The positions to offer by ourselves. Whoever marks a title as seen is done with it: only its own page still goes
 * on from there, until it's played again.
 */
export async function withoutSeenSince({ seen }: Store, records: readonly PlaybackProgress[]) {
  const marks = await seen.among(records.map(({ itemId }) => itemId));
  return records.filter((record) => !isSeenSince(marks, record));
}

export function isSeenSince(
  marks: ReadonlyMap<string, number>,
  { itemId, updatedAt }: Pick<PlaybackProgress, 'itemId' | 'updatedAt'>,
): boolean {
  return (marks.get(itemId) ?? Number.NEGATIVE_INFINITY) >= updatedAt;
}

export function isFinished(progress: Position | null | undefined): boolean {
  return !!progress && ratioOf(progress) >= DONE_RATIO;
}

function ratioOf({ positionMs, durationMs }: Position): number {
  return durationMs ? Math.min(1, positionMs / durationMs) : 0;
}
