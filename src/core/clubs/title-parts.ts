import { collapseSpaces, compactKey, fold, trimCharacters } from '@/core/base';
import { mentionedCompetition } from './competitions';
import { NON_TEAM, SPORT_WORDS } from './sport-words';

const MAX_NAME_LENGTH = 40;
const MAX_NAME_WORDS = 5;

const LETTER = /\p{L}/u;
// Also the raised letters of "Real Madrid v Gérone ᴸᶦᵛᵉ".
const EDGE_SIGNS = ' -–—:,.|ᴬᴮᴰᴱᴳᴴᴵᴶᴷᴸᴹᴺᴼᴾᴿᵀᵁⱽᵂᵃᵇᶜᵈᵉᶠᵍʰⁱᶦʲᵏˡᵐⁿᵒᵖʳˢᵗᵘᵛʷˣʸᶻ';
const CLOSING_BRACKETS = new Map([
  ['(', ')'],
  ['[', ']'],
]);
// A colon before a digit belongs to a time.
const PREFIX_END = / ?:(?!\d)/;
const SIDE_SEPARATOR = / (?:vs?\.?|contre|-) |[–—/]/i;
const UP_TO_DASH = /^.* [-–—] /;

const ORDINAL = /(?:\d+ ?(?:es?|[èe]mes?|er|[èe]re)? ?)?/;
const ROUND = /journ[ée]e|j\d+|(?:(?:1\/\d+ )?de )?finale|demi|quart|huiti[èe]me/;
const MENTION =
  /(?:aller|retour|phase|poule|direct|live|multiplex|hd|(?:premier )?tour|jour|court|simples?|doubles?)\b/;
const MATCHDAY_TAIL = new RegExp(`[-–—,] ?${ORDINAL.source}(?:${ROUND.source}|${MENTION.source})`, 'i');
const BROADCAST_TAIL = / (?:en )?(?:direct|live|diff[ée]r[ée]|u?hd)$/i;

/** "Ligue 1 : PSG - OM (VF) | 21:00" has "Ligue 1" before its two sides, and "(VF) 21:00" aside. */
export type TitleParts = {
  /** Also what follows the sides behind a colon: "PSG - OM : Football. Ligue 1". */
  before: string;
  aside: string;
  home: string;
  away: string;
  /** " / " stands between the sides: guides write hardly anything but matches so. */
  isSlashed: boolean;
};

/** null unless the title ends in exactly two names that teams could have. */
export function splitTitle(title: string): TitleParts | null {
  const { outside, groups } = takeBrackets(title.normalize('NFC'));
  const pieces = collapseSpaces(outside).split(PREFIX_END);
  // The sides come last, but for "Chelsea / Paris-SG : Football. Ligue des champions".
  const sidesAt = beginsWithSport(pieces.at(-1)) && SIDE_SEPARATOR.test(pieces.at(-2) ?? '') ? -2 : -1;
  const [pairing = ''] = pieces.splice(sidesAt, 1);
  // More can follow them behind a bar: "Ligue 1 | PSG - OM | 21:00".
  const barred = pairing.split(' | ').map(cleanPairing);
  const named = barred.filter((part) => SIDE_SEPARATOR.test(part)).at(-1) ?? '';
  const namedAt = barred.indexOf(named);
  pieces.push(...barred.slice(0, namedAt));
  const competition = competitionBefore(named);
  if (competition) pieces.push(competition);
  const sides = named.slice(competition.length);
  const [home, away, ...more] = sides.split(SIDE_SEPARATOR, 3).map(stripEdges);
  if (!home || !away || more.length > 0 || !isTeamName(home) || !isTeamName(away)) return null;
  const aside = collapseSpaces([...groups, ...barred.slice(namedAt + 1)].join(' '));
  return { before: pieces.join(' '), aside, home, away, isSlashed: sides.includes(' / ') };
}

/** Each bracketed group leaves a space outside. */
export function takeBrackets(title: string): { outside: string; groups: string[] } {
  // A bracket with no closing one is removed from the map, so that a run of them is searched only once.
  const closings = new Map(CLOSING_BRACKETS);
  const groups: string[] = [];
  let outside = '';
  let from = 0;
  for (const { 0: opening, index } of title.matchAll(/[([]/g)) {
    const closing = closings.get(opening);
    if (index < from || !closing) continue;
    const end = title.indexOf(closing, index) + 1;
    if (end === 0) {
      closings.delete(opening);
      continue;
    }
    outside += `${title.slice(from, index)} `;
    groups.push(title.slice(index, end));
    from = end;
  }
  return { outside: outside + title.slice(from), groups };
}

/** Short enough to be the name of a team or of a competition. */
export function isShortName(text: string, maxWords: number): boolean {
  return text.length <= MAX_NAME_LENGTH && text.split(' ').length <= maxWords;
}

export function stripEdges(text: string): string {
  return trimCharacters(text, EDGE_SIGNS);
}

function beginsWithSport(piece = ''): boolean {
  const stopAt = piece.indexOf('.');
  return stopAt > 0 && SPORT_WORDS.get(compactKey(piece.slice(0, stopAt))) != null;
}

/** "Ligue 1 - " in "Ligue 1 - PSG / OM", whose sides are told apart by the slash. */
function competitionBefore(pairing: string): string {
  const slashAt = pairing.indexOf('/');
  const [beforeDash = ''] = (slashAt > 0 && UP_TO_DASH.exec(pairing.slice(0, slashAt))) || [];
  return beforeDash && mentionedCompetition(fold(beforeDash)) ? beforeDash : '';
}

function isTeamName(side: string): boolean {
  if (!isShortName(side, MAX_NAME_WORDS) || !LETTER.test(side)) return false;
  const folded = fold(side);
  const isSport =
    SPORT_WORDS.has(compactKey(side)) || folded.split(' ').every((word) => SPORT_WORDS.has(word));
  return !isSport && !NON_TEAM.test(folded);
}

function cleanPairing(pairing: string): string {
  const tailAt = pairing.search(MATCHDAY_TAIL);
  const withoutMatchday = tailAt < 0 ? pairing : pairing.slice(0, tailAt).trimEnd();
  return stripEdges(withoutMatchday.replace(BROADCAST_TAIL, ''));
}
