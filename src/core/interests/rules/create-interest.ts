import { fold } from '@/core/base';
import { findCompetition, listTeams, readNationalTeam, type Team, teamKeysFor } from '@/core/clubs';
import type { Interest, InterestKind } from '@/core/store';
import { findGenre } from './genres';
import { holdsAdultWord, padded, toTerms } from './terms';

export type InterestRequest = {
  kind: InterestKind;
  label: string;
  terms?: readonly string[];
  notify?: boolean;
  adult?: boolean;
};

type TableEntry = { label: string; aliases: readonly string[] };

/** Never "show": shows are only picked among those of the guide. */
export function guessKind(text: string): InterestKind {
  if (teamKeysFor(text).length > 0 || readNationalTeam(text)) return 'team';
  if (findCompetition(text)) return 'competition';
  return findGenre(text) ? 'genre' : 'keyword';
}

function interestIdOf(kind: InterestKind, label: string): string {
  return `${kind}:${fold(label).replace(/\s+/g, '-')}`;
}

/** A known team, competition or genre takes the label and the aliases of its table. */
export function createInterest(request: InterestRequest, createdAt: number): Interest {
  const { kind, notify = false } = request;
  const typed = request.label.trim();
  const { label, aliases } = lookUp(kind, typed) ?? { label: typed, aliases: [] };
  const terms = toTerms([label, ...aliases, ...(request.terms ?? [])]);
  const isAdultTerm = (term: string) =>
    holdsAdultWord(padded(term)) || (kind === 'genre' && findGenre(term)?.adult);
  const adult = request.adult === true || terms.some(isAdultTerm);
  return { id: interestIdOf(kind, label), kind, label, terms, notify, adult, createdAt };
}

function lookUp(kind: InterestKind, typed: string): TableEntry | null {
  if (kind === 'team') return lookUpClubs(typed);
  if (kind === 'competition') return findCompetition(typed);
  return kind === 'genre' ? findGenre(typed) : null;
}

/** A name shared by clubs of different labels stays as typed, and follows them all. */
function lookUpClubs(typed: string): TableEntry {
  const keys = teamKeysFor(typed);
  // A few labels, such as "Betis Séville", are not among their club's aliases.
  const isMeant = (club: Team) =>
    keys.length > 0 ? keys.includes(club.key) : fold(club.label) === fold(typed);
  const clubs = listTeams().filter(isMeant);
  const [label = typed, ...otherLabels] = new Set(clubs.map((club) => club.label));
  return {
    label: otherLabels.length > 0 ? typed : label,
    aliases: clubs.flatMap((club) => [club.label, ...club.aliases]),
  };
}
