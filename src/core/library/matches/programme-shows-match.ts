import { fold, type LiveMatch, type MatchSide } from '@/core/base';
import type { Program } from '@/core/store';
import { linkProgramme, startsAroundKickOff } from './link-match';

// Shorter names match by accident in any text.
const MIN_NAME_LENGTH = 4;
const MIN_ABBREVIATION_LENGTH = 3;

type ProgrammeText = Pick<Program, 'title' | 'description' | 'category' | 'start'>;

/** Its title reads as this match, or it starts around kick-off and its text names both sides. */
export function programmeShowsMatch(match: LiveMatch, programme: ProgrammeText): boolean {
  return showsMatchTest(match)(programme);
}

/** The same as a reusable test, for checking many programmes. */
export function showsMatchTest(match: LiveMatch): (programme: ProgrammeText) => boolean {
  const sides = [match.home, match.away].map(spacedNames);
  return (programme) => {
    if (!startsAroundKickOff(programme.start, match)) return false;
    if (linkProgramme(programme, [match])) return true;
    const text = ` ${fold(`${programme.title} ${programme.description ?? ''}`)} `;
    return sides.every((names) => names.some((name) => text.includes(name)));
  };
}

function spacedNames({ name, shortName, abbreviation = '' }: MatchSide): string[] {
  return [
    ...[fold(name), fold(shortName)].filter(({ length }) => length >= MIN_NAME_LENGTH),
    ...[fold(abbreviation)].filter(({ length }) => length >= MIN_ABBREVIATION_LENGTH),
  ].map((folded) => ` ${folded} `);
}
