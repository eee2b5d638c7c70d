/*
 * Writes the French title and body of the personal notices. Each exported function takes the first
 * item apart from the others, so there is always something to name, and the wording depends on how
 * many there are and how they relate. The helpers below choose the phrase for a lone arrival and
 * shorten long lists of names.
 */
import { capitalise, counted, joinWithEt, uniqueBy, withoutDiacritics } from '@/core/base';
import type { NewEpisode } from './new-episodes';
import type { TitleArrival } from './title-arrivals';

const NAMES_LISTED = 2;

/**
 * Keys must be in the form `genreKey` returns, lower case and without accents: the label "Comédie"
 * is looked up as "comedie". A key with an accent would never be found.
 */
const NEW_FILM_PHRASES = new Map([
  ['comedie', 'une nouvelle comédie'],
  ['romance', 'une nouvelle romance'],
  ['thriller', 'un nouveau thriller'],
  ['action', 'un nouveau film d’action'],
  ['aventure', 'un nouveau film d’aventure'],
  ['horreur', 'un nouveau film d’horreur'],
  ['science-fiction', 'un nouveau film de science-fiction'],
  ['fantastique', 'un nouveau film fantastique'],
  ['drame', 'un nouveau drame'],
  ['policier', 'un nouveau policier'],
  ['documentaire', 'un nouveau documentaire'],
  ['animation', 'un nouveau film d’animation'],
  ['famille', 'un nouveau film à voir en famille'],
  ['guerre', 'un nouveau film de guerre'],
  ['western', 'un nouveau western'],
  ['histoire', 'un nouveau film historique'],
]);

export type NoticeTexts = { title: string; body: string };

export function episodeTexts(first: NewEpisode, others: readonly NewEpisode[]): NoticeTexts {
  const firstName = `${first.title} S${first.season} É${first.episode}`;
  const [second] = others;
  if (!second) return { title: 'Nouvel épisode', body: `${firstName} est disponible` };

  const title = 'Nouveaux épisodes';
  // One name for each series: three episodes from two series give two names, and the body then
  // speaks of series instead of counting episodes.
  const series = uniqueBy([first, ...others], ({ seriesId }) => seriesId).map((episode) => episode.title);
  if (series.length > 1) {
    return { title, body: `${nameList(series, 'autre série', 'autres séries')} ont de nouveaux épisodes` };
  }
  // The short form "S2 É3 et É4" gives the season once, so it needs two episodes of the same
  // season. Two from different seasons are counted instead.
  if (others.length === 1 && second.season === first.season) {
    return { title, body: `${firstName} et É${second.episode} sont disponibles` };
  }
  return { title, body: `${first.title} : ${others.length + 1} nouveaux épisodes disponibles` };
}

export function envieTexts(first: TitleArrival, others: readonly TitleArrival[]): NoticeTexts {
  if (others.length === 0) return { title: 'Votre envie est arrivée', body: arrivalLine(first) };
  const titles = [first, ...others].map(({ title }) => title.title);
  return {
    title: 'Vos envies sont arrivées',
    body: `${titles.length} nouveautés : ${nameList(titles, 'autre', 'autres')}`,
  };
}

function arrivalLine({ label, title: { kind, title, via } }: TitleArrival): string {
  const novelty = kind === 'series' ? 'une nouvelle série' : 'un nouveau film';
  switch (via) {
    case 'credits':
      return `${capitalise(novelty)} avec ${label} : ${title}`;
    case 'genre': {
      // The phrases speak of films, so a series skips them. A film genre without a phrase falls
      // back to "Un nouveau film « label »".
      const phrase = kind === 'movie' ? NEW_FILM_PHRASES.get(genreKey(label)) : undefined;
      return `${capitalise(phrase ?? `${novelty} « ${label} »`)} : ${title}`;
    }
    case 'words':
      return `${title}, pour votre envie « ${label} »`;
  }
}

function genreKey(label: string): string {
  return withoutDiacritics(label).toLowerCase().trim();
}

/** "A et B", "A, B et 3 autres" */
function nameList(names: readonly string[], oneOther: string, manyOthers: string): string {
  // Zero or negative when the names all fit, and they are then joined as they are. Five names
  // leave three unnamed.
  const unnamed = names.length - NAMES_LISTED;
  return joinWithEt(
    unnamed > 0 ? [...names.slice(0, NAMES_LISTED), counted(unnamed, oneOther, manyOthers)] : names,
  );
}
