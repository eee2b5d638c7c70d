import type { RawEntry } from '@/core/sources';

// Asterisks are left out, as they also mark a good channel: "*** TF1 ***".
const HEADING = /^([-#=_~–—\u2500-\u27bf])\1\1.*\1{3}$/;

/** Panels put headings among their channels, such as "##### FRANCE #####", which play nothing of their own. */
export function isHeading({ kind, name }: Pick<RawEntry, 'kind' | 'name'>): boolean {
  return kind === 'live' && HEADING.test(name);
}
