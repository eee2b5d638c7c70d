/*
 * Turns a guide programme into the form that interests are matched against: folded, padded texts
 * plus the pairs of sides it names. Matchups come from the first source that yields one: the event
 * already known, then the title, then the sentences of the description. All end in the same flat
 * shape, tagged with their source, and subjectOf uses that tag to drop the least certain ones. A
 * missing competition is looked for in the description.
 */
import {
  findCompetition,
  isAroundTheMatch,
  isPlayedIn,
  leadingCompetition,
  type Matchup,
  mayNameMatch,
  namesRace,
  parseMatchup,
  type SportEvent,
  sportNamedIn,
} from '@/core/clubs';
import { paddedFold } from './terms';

/** Guides begin a description with the genre or the competition; further on, these are words like any other. */
export const DESCRIPTION_HEAD_CHARS = 80;
const MAX_MATCHUP_CHARS = 90;
const SENTENCE_END = /[.\r\n!?;]+/;

export type SubjectEvent = Pick<
  SportEvent,
  'home' | 'away' | 'homeKey' | 'awayKey' | 'competition' | 'sport'
>;

export type SubjectMatchup = SubjectEvent & { source: 'event' | 'title' | 'description' };

/** What interests are matched against. Each folded text has a space on both sides. */
export type ProgrammeSubject = {
  title: string;
  description: string;
  foldedTitle: string;
  foldedDescription: string;
  foldedCategory: string;
  adultChannel: boolean;
  matchups: readonly SubjectMatchup[];
};

export type SubjectProgramme = {
  title: string;
  description?: string | null;
  category?: string | null;
  adultChannel: boolean;
  event?: SubjectEvent;
};

export function subjectOf(programme: SubjectProgramme): ProgrammeSubject {
  const { title, description, category, adultChannel } = programme;
  return {
    title,
    description: description ?? '',
    foldedTitle: paddedFold(title),
    foldedDescription: paddedFold(description),
    foldedCategory: paddedFold(category),
    adultChannel,
    // A talk about a match names its two sides too.
    matchups: matchupsOf(programme).filter(
      ({ source }) => source !== 'description' || !isAroundTheMatch(title),
    ),
  };
}

/**
 * Returns at most one matchup from an event or a title, but possibly several from a description.
 * Airing groups are keyed by the first, so the order of the text matters.
 */
export function matchupsOf({
  title,
  description,
  category = null,
  event,
}: Omit<SubjectProgramme, 'adultChannel'>): SubjectMatchup[] {
  // A known event settles the sides, so the title isn't parsed again. Only its competition may
  // still be filled in.
  if (event) {
    const { home, away, homeKey, awayKey, sport } = event;
    const competition = event.competition ?? competitionAtHead(description);
    return [{ home, away, homeKey, awayKey, competition, sport, source: 'event' }];
  }
  const inTitle = parseMatchup(title, category);
  if (inTitle) {
    const competition = inTitle.competition ?? competitionAtHead(description);
    return [toSubjectMatchup({ ...inTitle, competition }, 'title')];
  }
  return description && mayNameMatch(description) && !namesRace(title)
    ? matchupsInDescription(description, category)
    : [];
}

/** Many guides title a match with its two sides alone. */
function competitionAtHead(description: string | null | undefined): string | null {
  // The cut at 80 characters can fall inside a sentence, so the last piece may be incomplete.
  const head = (description ?? '').slice(0, DESCRIPTION_HEAD_CHARS);
  // "Ligue des champions. Monaco, 5e de Ligue 1, reçoit Benfica" is a match of the first.
  const sentences = head.split(SENTENCE_END);
  // Sentences that lead with no competition vanish in the flatMap, and the first that does wins,
  // even if it isn't the first sentence.
  const [leading] = sentences.flatMap((sentence) => leadingCompetition(sentence) ?? []);
  const named = leading ?? findCompetition(sentences[0] ?? '') ?? findCompetition(head);
  return named && isPlayedIn(named.label, sportNamedIn(head)) ? named.label : null;
}

/** At most one for each sentence. */
function matchupsInDescription(description: string, category: string | null): SubjectMatchup[] {
  const found = description
    .split(SENTENCE_END)
    .flatMap((sentence) => matchupInSentence(sentence, category) ?? []);
  if (found.length === 0) return [];
  // Searched in the whole description, not just its head, and used for those matchups that bring
  // no competition of their own.
  const mentioned = findCompetition(description)?.label ?? null;
  return found.map((matchup) =>
    toSubjectMatchup({ ...matchup, competition: matchup.competition ?? mentioned }, 'description'),
  );
}

function matchupInSentence(sentence: string, category: string | null): Matchup | null {
  // The whole sentence is tried before its parts between commas, so a pair split by a comma isn't
  // lost.
  for (const part of [sentence, ...sentence.split(',')]) {
    const piece = part.trim();
    // A sentence of 91 characters is skipped whole, but a shorter part of it can still give the
    // match.
    const matchup = piece.length <= MAX_MATCHUP_CHARS ? parseMatchup(piece, category) : null;
    if (matchup) return matchup;
  }
  return null;
}

function toSubjectMatchup(
  { home, away, competition, sport }: Matchup,
  source: SubjectMatchup['source'],
): SubjectMatchup {
  return {
    home: home.label,
    away: away.label,
    homeKey: home.key,
    awayKey: away.key,
    competition,
    sport,
    source,
  };
}
