/*
 * Counts how the entries of each group vote on a language, then names the leading language per
 * group. `tallyEntry` updates the caller's map one entry at a time, and `buildGroupProfiles` reads
 * that map, so tally the whole list before building.
 */
import type { NormalizedEntry } from '@/core/catalogue/normalized-entry';
import type { GroupMajority } from './language';

export type GroupTally = {
  total: number;
  silent: number;
  silentChannels: number;
  votes: Map<string, number>;
};

const MIN_GROUP_SIZE = 5;
const MIN_VOTE_CONFIDENCE = 0.5;
const MIN_TELLING_SHARE = 0.4;

/** Every entry counts towards its group's size; only those with a confident language vote. */
export function tallyEntry(
  tallies: Map<string, GroupTally>,
  title: string,
  { kind, language: guess }: Pick<NormalizedEntry, 'kind' | 'language'>,
): void {
  let tally = tallies.get(title);
  if (!tally) {
    tally = { total: 0, silent: 0, silentChannels: 0, votes: new Map() };
    tallies.set(title, tally);
  }
  tally.total++;
  if (guess.language === 'und') {
    tally.silent++;
    if (kind === 'live') tally.silentChannels++;
  }
  if (guess.confidence >= MIN_VOTE_CONFIDENCE) {
    tally.votes.set(guess.language, (tally.votes.get(guess.language) ?? 0) + 1);
  }
}

export function buildGroupProfiles(tallies: ReadonlyMap<string, GroupTally>): Map<string, GroupMajority> {
  const majorities = new Map<string, GroupMajority>();
  tallies.forEach(({ total, silent, silentChannels, votes }, title) => {
    // This also keeps the divisor below above zero, since `silentChannels` never exceeds `silent`.
    // With 10 entries and 7 silent, the telling share is 0.3 and the group gets no majority.
    if (total < MIN_GROUP_SIZE || (total - silent) / total < MIN_TELLING_SHARE) return;
    for (const [language, count] of votes) {
      // In many lists, only the best known channels tell their language.
      const share = count / (total - silentChannels);
      // Being strict, the comparison leaves a tie with the language that voted first.
      if (share > (majorities.get(title)?.share ?? 0)) majorities.set(title, { language, share });
    }
  });
  return majorities;
}
