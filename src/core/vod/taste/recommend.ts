/*
 * Ranks works by a weighted score, either against a taste or against one seed work. Both ways in
 * leave the pool untouched: they score its works, sort the best first and cut the list to the
 * limit. The general score of the catalogue always has a part, so works of equal affinity or equal
 * overlap still differ by it.
 */
import type { VodCandidate } from '@/core/vod/catalogue/candidate';
import { catalogueScore, compareNewest } from '@/core/vod/catalogue/catalogue-score';
import { affinity, type Taste } from './taste';

const MAX_SAME_GENRE = 3;

const RECOMMENDATION_MIX = { affinity: 0.6, catalogue: 0.4 };
const SIMILARITY_MIX = { overlap: 0.7, catalogue: 0.3 };

type Rankable = Omit<VodCandidate, 'item'>;

/** Best first, except that a genre that has used its quota goes after the others. */
export function recommend<T extends Rankable>(
  pool: readonly T[],
  taste: Taste,
  now: number,
  limit: number,
): T[] {
  const ranked = pool
    .map((work) => ({ work, score: recommendationScore(work, taste, now) }))
    .sort((a, b) => b.score - a.score || compareNewest(a.work, b.work));

  const chosen: T[] = [];
  const setAside: T[] = [];
  const countsByGenre = new Map<string, number>();
  for (const { work } of ranked) {
    if (chosen.length >= limit) break;
    // Only the first genre counts towards the quota, and works without a genre share one quota.
    const [genre = ''] = work.genres;
    const count = countsByGenre.get(genre) ?? 0;
    countsByGenre.set(genre, count + 1);
    // With a limit of 4 and the ranking Drame ×4, Guerre, the fourth Drame is set aside and Guerre
    // takes the last place. With a limit of 9 it comes back after Guerre.
    (count < MAX_SAME_GENRE ? chosen : setAside).push(work);
  }
  return chosen.concat(setAside).slice(0, limit);
}

/** The works that share a genre with the seed, the closest first. */
export function similarTo<T extends Rankable>(
  seed: Rankable,
  pool: readonly T[],
  now: number,
  limit: number,
): T[] {
  const scored = pool.flatMap((work) => {
    const sharedCount = work.genres.filter((genre) => seed.genres.includes(genre)).length;
    if (sharedCount === 0 || work.id === seed.id) return [];
    // Never divides by zero, since a seed without genres shares none and has returned above. One
    // of two seed genres gives 0.5, worth 0.35 of the score.
    const overlap = sharedCount / seed.genres.length;
    return {
      work,
      score: SIMILARITY_MIX.overlap * overlap + SIMILARITY_MIX.catalogue * catalogueScore(work, now),
    };
  });
  return scored
    .sort((a, b) => b.score - a.score)
    .slice(0, limit)
    .map(({ work }) => work);
}

function recommendationScore(work: Rankable, taste: Taste, now: number): number {
  const general = catalogueScore(work, now);
  // Without a taste every affinity is 0, so the general score stands alone at its full scale.
  if (taste.total === 0) return general;
  return RECOMMENDATION_MIX.affinity * affinity(taste, work) + RECOMMENDATION_MIX.catalogue * general;
}
