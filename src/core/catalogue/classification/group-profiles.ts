import type { GroupMajority, LanguageGuess } from './language';

export type GroupTally = { total: number; votes: Map<string, number> };

const MIN_GROUP_SIZE = 5;
const MIN_VOTE_CONFIDENCE = 0.5;

/** Every entry counts towards its group's size; only those with a confident language vote. */
export function tallyEntry(tallies: Map<string, GroupTally>, title: string, guess: LanguageGuess): void {
  let tally = tallies.get(title);
  if (!tally) {
    tally = { total: 0, votes: new Map() };
    tallies.set(title, tally);
  }
  tally.total++;
  if (guess.confidence >= MIN_VOTE_CONFIDENCE) {
    tally.votes.set(guess.language, (tally.votes.get(guess.language) ?? 0) + 1);
  }
}

export function buildGroupProfiles(tallies: ReadonlyMap<string, GroupTally>): Map<string, GroupMajority> {
  const majorities = new Map<string, GroupMajority>();
  tallies.forEach(({ total, votes }, title) => {
    if (total < MIN_GROUP_SIZE) return;
    for (const [language, count] of votes) {
      const share = count / total;
      if (share > (majorities.get(title)?.share ?? 0)) majorities.set(title, { language, share });
    }
  });
  return majorities;
}
