import type { Variant } from '@/core/store';
import { mostCommon } from './most-common';

export type ElectionCandidate = Pick<
  Variant,
  | 'id'
  | 'displayName'
  | 'known'
  | 'category'
  | 'categoryConfidence'
  | 'logoUrl'
  | 'tvgId'
  | 'channelNumber'
  | 'popularity'
  | 'adult'
>;

export type ElectedChannel = {
  canonicalKey: string;
  displayName: string;
  category: Variant['category'];
  logoUrl: string | null;
  tvgIds: string[];
  number: number | null;
  popularity: number;
  adult: boolean;
  variantCount: number;
};

/** Chooses the name and look of the channel made of these variants; null when there are none. */
export function electChannel(
  canonicalKey: string,
  candidates: readonly ElectionCandidate[],
): ElectedChannel | null {
  if (candidates.length === 0) return null;
  const deciding = candidates.reduce((best, other) =>
    other.categoryConfidence > best.categoryConfidence ? other : best,
  );
  // Ties go to the smaller id, so that a name or a logo does not flip from one import to the next.
  const byId = [...candidates].sort((a, b) => (a.id < b.id ? -1 : 1));
  const displayName =
    byId.find((candidate) => candidate.known)?.displayName ??
    mostCommon(byId.map((candidate) => candidate.displayName)) ??
    deciding.displayName;
  return {
    canonicalKey,
    displayName,
    category: deciding.category,
    logoUrl: mostCommon(byId.map((candidate) => candidate.logoUrl)),
    tvgIds: [...new Set(candidates.map((candidate) => candidate.tvgId).filter((id) => id !== null))],
    number: usualNumber(candidates),
    popularity: candidates.reduce((lowest, { popularity }) => Math.min(lowest, popularity), Infinity),
    adult: candidates.some((candidate) => candidate.adult),
    variantCount: candidates.length,
  };
}

/** Panels number each quality of a channel in turn: its place in their list is the lowest one. */
function usualNumber(candidates: readonly ElectionCandidate[]): number | null {
  const numbers = candidates.map(({ channelNumber }) => channelNumber).filter((number) => number !== null);
  return mostCommon(numbers.sort((a, b) => a - b));
}
