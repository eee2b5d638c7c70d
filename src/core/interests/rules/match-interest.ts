/*
 * Scores a programme against an interest, and ranks the matches of several interests. `judge`
 * picks the rules for the kind of interest, and these return a score with a main event flag, or
 * null for no match. Teams and competitions are sought first in the subject's matchups, then by a
 * weaker clue; shows, keywords and genres are sought as words. The importance of a match raises
 * the score for a matchup or a title, while `plain` serves the verdicts that ignore it.
 */
import { fold } from '@/core/base';
import { isPlayedIn } from '@/core/clubs';
import { KIND_ALONE } from '@/core/interests/scan/show-name';
import type { Interest, InterestKind } from '@/core/store';
import {
  competitionInTitle,
  competitionLabelsOf,
  isNationalTeamDescribed,
  isNicknameOf,
  paddedTermsOf,
  teamKeysOf,
} from './clues';
import { GENRES } from './genres';
import { importanceOf, MAIN_EVENT_MIN, matchupImportance } from './importance';
import { reasonFor } from './reasons';
import { DESCRIPTION_HEAD_CHARS, type ProgrammeSubject, type SubjectMatchup } from './subject';
import { holdsAdultWord, holdsAny, holdsAsWritten, padded } from './terms';

const SCORES = {
  team: 100,
  show: 90,
  competition: 70,
  keyword: 70,
  genreInCategory: 50,
  adultWords: 50,
  competitionInTitle: 45,
  adultChannel: 40,
  genreInDescription: 25,
};
/**
 * Taken off when the clue stands only in the description: a keyword falls from 70 to 30, a show
 * from 90 to 50.
 */
const DESCRIPTION_PENALTY = 40;

/**
 * Aliases of all the adult genres together, so that an interest in "Sensuel" also matches the
 * category "Adultes", an alias of "Films +18".
 */
const ADULT_GENRE_ALIASES = GENRES.flatMap(({ adult, aliases }) => (adult ? aliases.map(padded) : []));

export type InterestMatch = Verdict & { interestId: string; kind: InterestKind; reason: string };

type Verdict = { score: number; mainEvent: boolean };

export function matchInterest(interest: Interest, subject: ProgrammeSubject): InterestMatch | null {
  const verdict = judge(interest, subject);
  return verdict && { interestId: interest.id, kind: interest.kind, reason: reasonFor(interest), ...verdict };
}

/** The best first; among equals, the interests keep their order. */
export function matchInterests(interests: readonly Interest[], subject: ProgrammeSubject): InterestMatch[] {
  // The sort works on the new array made by `map` and `filter`, so the caller's list keeps its
  // order.
  return interests
    .map((interest) => matchInterest(interest, subject))
    .filter((match) => match !== null)
    .sort((a, b) => b.score - a.score);
}

function judge(interest: Interest, subject: ProgrammeSubject): Verdict | null {
  switch (interest.kind) {
    case 'team':
      return judgeTeam(interest, subject);
    case 'competition':
      return judgeCompetition(interest, subject);
    case 'show':
    case 'keyword':
      return judgeWords(interest, subject, SCORES[interest.kind]);
    case 'genre':
      return judgeGenre(interest, subject);
    default:
      return null;
  }
}

function judgeTeam(interest: Interest, subject: ProgrammeSubject): Verdict | null {
  // Keys are read for the sport of each matchup, so a club name shared between sports is not
  // followed in all of them. The nickname is tried only when neither key fits.
  const match = bestMatchup(subject, SCORES.team, ({ home, away, homeKey, awayKey, sport }) => {
    const keys = teamKeysOf(interest, sport);
    if (keys.has(homeKey) || keys.has(awayKey)) return true;
    return [home, away].some((side) => isNicknameOf(interest, side, sport));
  });
  if (match) return match;
  // Worth 70 - 40 = 30, and reached only when no matchup is followed.
  return isNationalTeamDescribed(interest, subject) ? plain(SCORES.keyword - DESCRIPTION_PENALTY) : null;
}

function judgeCompetition(interest: Interest, subject: ProgrammeSubject): Verdict | null {
  const labels = competitionLabelsOf(interest);
  const match = bestMatchup(
    subject,
    SCORES.competition,
    ({ competition, sport }) => !!competition && labels.has(competition) && isPlayedIn(competition, sport),
  );
  // A followed matchup wins over the bare name in the title, which is worth a flat 45.
  if (match) return match;
  const named = competitionInTitle(subject);
  return named !== null && labels.has(named) ? plain(SCORES.competitionInTitle) : null;
}

/**
 * Returns the highest verdict among the followed matchups, or null if there is none. The first one
 * stays on equal scores.
 */
function bestMatchup(
  subject: ProgrammeSubject,
  baseScore: number,
  isFollowed: (matchup: SubjectMatchup) => boolean,
): Verdict | null {
  let best: Verdict | null = null;
  for (const matchup of subject.matchups) {
    if (!isFollowed(matchup)) continue;
    const importance = matchupImportance(matchup, subject);
    // PSG - OM in "Ligue 1", found in the description by a follower of PSG, gives 100 - 40 + 50 =
    // 110. The main event flag looks at the 50 alone, so the penalty does not remove it.
    const score = baseScore - (matchup.source === 'description' ? DESCRIPTION_PENALTY : 0) + importance;
    if (!best || score > best.score) best = { score, mainEvent: importance >= MAIN_EVENT_MIN };
  }
  return best;
}

function judgeWords(interest: Interest, subject: ProgrammeSubject, baseScore: number): Verdict | null {
  const terms = paddedTermsOf(interest);
  if (holdsAny(subject.foldedTitle, terms)) {
    // The words need not name a side, so the subject's biggest match counts, up to 60.
    const importance = importanceOf(subject);
    return { score: baseScore + importance, mainEvent: importance >= MAIN_EVENT_MIN };
  }
  const isDescribed = holdsAny(subject.foldedDescription, terms) && isMeant(interest, subject);
  return isDescribed ? plain(baseScore - DESCRIPTION_PENALTY) : null;
}

/** In a description, "quotidien" is an everyday word, and "Quotidien" the show. */
function isMeant({ kind, label }: Interest, { description }: ProgrammeSubject): boolean {
  // Only a show has to appear as written. One whose folded label fits `KIND_ALONE` is excused, and
  // the folded search already done is enough for it.
  return kind !== 'show' || KIND_ALONE.test(fold(label)) || holdsAsWritten(description, label);
}

/**
 * The first test that succeeds sets the score: category, start of the description, then the adult
 * clues, which are open to adult interests only.
 */
function judgeGenre(interest: Interest, subject: ProgrammeSubject): Verdict | null {
  const terms = paddedTermsOf(interest);
  if (holdsAny(subject.foldedCategory, terms)) return plain(SCORES.genreInCategory);
  // Only the start counts, since a genre word further on may be incidental. The piece is padded
  // again because trimming and cutting remove the outer spaces that the padded terms rely on.
  const head = padded(subject.foldedDescription.trim().slice(0, DESCRIPTION_HEAD_CHARS));
  if (holdsAny(head, terms)) return plain(SCORES.genreInDescription);
  if (!interest.adult) return null;
  if (
    holdsAny(subject.foldedCategory, ADULT_GENRE_ALIASES) ||
    [subject.foldedTitle, head].some(holdsAdultWord)
  ) {
    return plain(SCORES.adultWords);
  }
  return subject.adultChannel ? plain(SCORES.adultChannel) : null;
}

function plain(score: number): Verdict {
  return { score, mainEvent: false };
}
