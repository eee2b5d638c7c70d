import { isRecord, oneOf } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';

const PENDING_KEY = 'import.pending';

const WORKS = ['creation', 'rows', 'links', 'removal', 'space', 'series', 'languages'] as const;

/**
 * What is left to do if the app is killed now. For a source: its secret may exist without its row
 * ("creation"), its entries may be ahead of the rows screens read ("rows"), its channels may lack their
 * guide ("links"), it has to go ("removal"), it is gone and the phone has yet to get its space back ("space"). For a
 * series key: its episodes may be ahead of its row. For a variant: its languages may be ahead of its work's row.
 */
export type PendingWork = (typeof WORKS)[number];

export async function readPendingWork(kv: KeyValueRepository): Promise<Map<string, PendingWork>> {
  return marksOf(await kv.get(PENDING_KEY));
}

/**
 * Sets the mark of a source id, series key or variant id, or clears it with null. Returns the previous mark.
 */
export async function markPending(
  kv: KeyValueRepository,
  subject: string,
  work: PendingWork | null,
): Promise<PendingWork | null> {
  let previous: PendingWork | null = null;
  await kv.update(PENDING_KEY, (stored) => {
    const marks = marksOf(stored);
    previous = marks.get(subject) ?? null;
    if (work) marks.set(subject, work);
    else marks.delete(subject);
    return Object.fromEntries(marks);
  });
  return previous;
}

/** Whether a mark that was found means that some rows may not match their entries. */
export function leftRowsBehind(found: PendingWork | null): boolean {
  return found === 'rows' || found === 'removal';
}

function marksOf(stored: unknown): Map<string, PendingWork> {
  const marks = new Map<string, PendingWork>();
  for (const [subject, value] of Object.entries(isRecord(stored) ? stored : {})) {
    const work = oneOf(value, WORKS);
    if (work) marks.set(subject, work);
  }
  return marks;
}
