/*
 * Picks programmes for the evening: a curated query over tonight's window, a language check, one
 * choice per channel, then decoration.
 */
import { groupBy, MINUTE_MS } from '@/core/base';
import { tonightWindow } from '@/core/time-axis';
import type { ProgramPick } from './channel-search';
import { decorateRows } from './decorated-channel';
import type { LibraryContext } from './library-deps';
import { understoodPrograms, viewFilter } from './visibility';

const MIN_DURATION_MS = 45 * MINUTE_MS;
/**
 * Leaves room for channels with several programmes and for rows lost to the language check: 10
 * picks read up to 200 rows.
 */
const CANDIDATES_PER_PICK = 20;

/** One programme of each of the most popular channels, in the order of their start. */
export async function tonight(context: LibraryContext, count: number): Promise<ProgramPick[]> {
  const { from, to } = tonightWindow(context.now());
  const filter = await viewFilter(context, { curated: true });
  const rows = await context.store.library.programsStarting(
    filter,
    from,
    to,
    MIN_DURATION_MS,
    count * CANDIDATES_PER_PICK,
  );
  const understood = await understoodPrograms(context, rows);
  // The cut to count relies on the order of the rows, so sorting by start has to come last. Within
  // a channel, the first programme with a description wins, else its first.
  const picks = [...groupBy(understood, ({ channel }) => channel.id).values()]
    .slice(0, count)
    .flatMap((evening) => evening.find(({ program }) => program.description) ?? evening.slice(0, 1))
    .map(({ channel, program }) => ({ channel, program }))
    .sort((a, b) => a.program.start - b.program.start);
  return decorateRows(context, picks);
}
