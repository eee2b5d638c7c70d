import { hash53 } from '@/core/base';
import { type InterestMatch, matchInterests } from '@/core/interests/rules/match-interest';
import { type SubjectProgramme, subjectOf } from '@/core/interests/rules/subject';
import type { Interest } from '@/core/store';

/** By a hash of the programme's texts, so that no description is kept alive. */
type BestMatches = Map<number, InterestMatch | null>;

/**
 * Caches what the last scan found. The next scan sees nearly the same programmes, and so needn't read their
 * descriptions again.
 */
export class MatchMemo {
  private last: { interestsKey: string; matches: BestMatches } | null = null;

  /**
   * For one scan. Entries that it doesn't see again are dropped, and all of them when an interest has
   * changed.
   */
  matcherFor(interests: readonly Interest[]): (programme: SubjectProgramme) => InterestMatch | null {
    const interestsKey = JSON.stringify(interests);
    const known = this.last?.interestsKey === interestsKey ? this.last.matches : undefined;
    const matches: BestMatches = new Map();
    this.last = { interestsKey, matches };

    const adultInterests = interests.filter(({ adult }) => adult);
    const bestMatch = (programme: SubjectProgramme) =>
      matchInterests(programme.adultChannel ? adultInterests : interests, subjectOf(programme))[0] ?? null;
    return (programme) => {
      const { title, description, category, adultChannel, event } = programme;
      if (event) return bestMatch(programme);
      const key = hash53(`${adultChannel}\0${title}\0${category ?? ''}\0${description ?? ''}`);
      const remembered = known?.get(key);
      const match = remembered === undefined ? bestMatch(programme) : remembered;
      matches.set(key, match);
      return match;
    };
  }
}
