import { forEachSliced, hash53, isRecord, noYield, type TimeSlicer } from '@/core/base';
import { type InterestMatch, matchInterests } from '@/core/interests/rules/match-interest';
import { reasonFor } from '@/core/interests/rules/reasons';
import { type SubjectProgramme, subjectOf } from '@/core/interests/rules/subject';
import type { Interest, KeyValueRepository } from '@/core/store';

/** By a hash of the programme's texts, so that no description is kept alive. The newest come last. */
type BestMatches = Map<number, InterestMatch | null>;

type StoredMatch = [programme: number, interest: number, score: number, mainEvent: boolean];
type StoredMatches = { interestsKey: number; unmatched: number[]; matched: StoredMatch[] };

export type MatchStorage = {
  kv: Pick<KeyValueRepository, 'get' | 'set'>;
  key: string;
  /** A new version of the app may match differently. */
  appVersion?: string;
  slicer?: TimeSlicer;
};

// Two days of a large guide.
const MAX_REMEMBERED = 60_000;
// Matching fewer again takes less than writing the whole list.
const MIN_UNSAVED = 500;

/**
 * Remembers what earlier scans found, also after a restart. The next scan sees nearly the same programmes, and
 * so needn't read their descriptions again.
 */
export class MatchMemo {
  private current: { interestsKey: number; interests: readonly Interest[]; matches: BestMatches } | null =
    null;
  private unsavedCount = 0;

  constructor(private readonly storage?: MatchStorage) {}

  /** For one scan. Everything is forgotten when an interest has changed. */
  async matcherFor(
    interests: readonly Interest[],
  ): Promise<(programme: SubjectProgramme) => InterestMatch | null> {
    // Only what matching goes by: an alert switched on leaves every match as it was.
    const criteria = interests.map(({ id, kind, label, terms, adult }) => [id, kind, label, terms, adult]);
    const interestsKey = hash53(JSON.stringify([this.storage?.appVersion, criteria]));
    if (this.current?.interestsKey !== interestsKey) {
      const matches = await this.storedMatches(interestsKey, interests);
      // Another scan may have come first, and has matched some programmes by now.
      if (this.current?.interestsKey !== interestsKey) {
        this.current = { interestsKey, interests, matches };
        this.unsavedCount = 0;
      }
    }
    const { matches } = this.current;

    const adultInterests = interests.filter(({ adult }) => adult);
    const bestMatch = (programme: SubjectProgramme) =>
      matchInterests(programme.adultChannel ? adultInterests : interests, subjectOf(programme))[0] ?? null;
    return (programme) => {
      const { title, description, category, adultChannel, event } = programme;
      if (event) return bestMatch(programme);
      const key = hash53(`${adultChannel}\0${title}\0${category ?? ''}\0${description ?? ''}`);
      const remembered = matches.get(key);
      if (remembered !== undefined) return remembered;
      const match = bestMatch(programme);
      matches.set(key, match);
      this.unsavedCount++;
      return match;
    };
  }

  /** Call it after a scan. What was matched for adult interests is never stored. */
  async save(): Promise<void> {
    const { current, storage } = this;
    if (!current || this.unsavedCount < MIN_UNSAVED) return;
    const { interestsKey, interests, matches } = current;
    this.unsavedCount = 0;
    for (const key of matches.keys()) {
      if (matches.size <= MAX_REMEMBERED) break;
      matches.delete(key);
    }
    if (!storage || interests.some(({ adult }) => adult)) return;

    const positions = new Map(interests.map(({ id }, position) => [id, position]));
    const stored: StoredMatches = { interestsKey, unmatched: [], matched: [] };
    await forEachSliced([...matches], storage.slicer ?? noYield, ([key, match]) => {
      const position = match && positions.get(match.interestId);
      if (match && position != null) stored.matched.push([key, position, match.score, match.mainEvent]);
      else stored.unmatched.push(key);
    });
    await storage.kv.set(storage.key, stored);
  }

  private async storedMatches(interestsKey: number, interests: readonly Interest[]): Promise<BestMatches> {
    const matches: BestMatches = new Map();
    if (!this.storage) return matches;
    const { kv, key, slicer = noYield } = this.storage;
    const value = await kv.get(key);
    if (!isRecord(value) || value.interestsKey !== interestsKey) return matches;
    const { unmatched, matched } = value as StoredMatches;
    await forEachSliced(unmatched, slicer, (programme) => matches.set(programme, null));
    await forEachSliced(matched, slicer, ([programme, position, score, mainEvent]) => {
      const interest = interests[position];
      if (!interest) return;
      const { id: interestId, kind } = interest;
      matches.set(programme, { interestId, kind, reason: reasonFor(interest), score, mainEvent });
    });
    return matches;
  }
}
