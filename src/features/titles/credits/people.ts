import { counted, dottedLine } from '@/core/base';
import { personKey } from '@/core/catalogue';

const CAST_CHIPS = 6;

export type People = { directors: readonly string[]; cast: readonly string[] };

/** The title's own people, or those of its fiche when it names nobody. */
export function peopleOf({ directors = [], cast = [] }: Partial<People>, fiche: People | null): People {
  const own = { directors, cast };
  return fiche && !hasPeople(own) ? { directors: fiche.directors, cast: fiche.cast } : own;
}

export function hasPeople({ directors, cast }: People): boolean {
  return directors.length + cast.length > 0;
}

/** A director who also acts is named once. `more` counts the actors left out. */
export function creditChips({ directors, cast }: People): People & { more: number } {
  const directorKeys = new Set(directors.map((name) => personKey(name)));
  const actors = cast.filter((name) => !directorKeys.has(personKey(name)));
  return { directors, cast: actors.slice(0, CAST_CHIPS), more: Math.max(0, actors.length - CAST_CHIPS) };
}

export function personSummary(directed: number, acted: number): string {
  const roles = dottedLine(
    directed > 0 ? `Réalisateur de ${counted(directed, 'titre')}` : null,
    acted > 0 ? `Acteur dans ${counted(acted, 'titre')}` : null,
  );
  return roles || 'Aucun film ni série dans vos langues';
}
