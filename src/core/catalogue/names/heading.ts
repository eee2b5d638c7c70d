import type { RawEntry } from '@/core/sources';

// Asterisks are left out, as they also mark a good channel: "*** TF1 ***".
const HEADING = /^([-#=_~–—\u2500-\u27bf])\1\1(?:.*\1{3}|\1*)$/;

/**
 * Panels put headings and lines among their channels, "##### FRANCE #####" or "-----", which play nothing and have no
 * guide.
 */
export function isHeading({ kind, name, tvgId }: Pick<RawEntry, 'kind' | 'name' | 'tvgId'>): boolean {
  return kind === 'live' && tvgId === null && HEADING.test(name);
}
