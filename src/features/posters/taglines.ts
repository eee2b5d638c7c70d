/*
 * Decides which works deserve a short tagline in place of their synopsis, and shapes the request
 * for one. The same test on the plot serves both the picking and the final display, so a short,
 * readable synopsis stays even when a tagline is at hand.
 */
import { uniqueBy } from '@/core/base';
import { isAdultWork, type TaglineInput } from '@/core/cloud';
import type { Poster } from '@/core/vod';

const LONG_PLOT_CHARS = 180;
const TAGLINE_BATCH = 8;

export function taglineKey({ kind, id }: Pick<Poster, 'kind' | 'id'>): string {
  return `${kind}:${id}`;
}

/** True when the synopsis is missing, or too long to read at a glance. */
function wantsTagline(plot: string | null | undefined): boolean {
  return !plot?.trim() || plot.length > LONG_PLOT_CHARS;
}

export function pickForTagline(works: readonly Poster[], limit = TAGLINE_BATCH): Poster[] {
  const wanting = works.filter((work) => wantsTagline(work.plot) && !isAdultWork(work));
  // Duplicates go before the cut, so a work listed twice takes one place in the batch.
  return uniqueBy(wanting, taglineKey).slice(0, limit);
}

export function taglineInput({ id, kind, title, year, genres, plot }: Poster): TaglineInput {
  return {
    id,
    kind,
    title,
    ...(year ? { year } : {}),
    ...(genres.length > 0 ? { genres } : {}),
    ...(plot ? { plot } : {}),
  };
}

export function heroDescription(plot: string | null, tagline: string | null | undefined): string | null {
  return tagline && wantsTagline(plot) ? tagline : plot;
}
