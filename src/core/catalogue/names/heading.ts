import type { RawEntry } from '@/core/sources';

// Asterisks are left out, as they also mark a good channel: "*** TF1 ***".
const HEADING = /^([-#=_~–—\u2500-\u27bf])\1\1(?:.*\1{3}|\1*)$/;

/** Panels put headings and lines among their channels, "##### FRANCE #####" or "-----", which play nothing. */
export function isHeading({ kind, name }: Pick<RawEntry, 'kind' | 'name'>): boolean {
  return kind === 'live' && HEADING.test(name);
}
