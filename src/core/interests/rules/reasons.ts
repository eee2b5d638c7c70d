/*
 * Builds the French sentence that tells a follower why something is shown. The label's folded form
 * selects an article, and the label itself is printed as it is stored.
 */
import { fold } from '@/core/base';
import type { Interest } from '@/core/store';

/**
 * Keys are folded labels. Each article carries its own space or apostrophe, since the label
 * follows directly: "l’" and "OM" give "l’OM".
 */
const TEAM_ARTICLES = new Map([
  ['psg', 'le '],
  ['real madrid', 'le '],
  ['bayern munich', 'le '],
  ['dortmund', 'le '],
  ['real sociedad', 'le '],
  ['milan ac', 'le '],
  ['om', 'l’'],
  ['ol', 'l’'],
]);

const NATIONAL_TEAM_ARTICLES = [
  { pattern: /^equipe /, article: 'l’' },
  { pattern: /^xv /, article: 'le ' },
];

const COMPETITION_ARTICLES = [
  { pattern: /^(?:top|tournoi) /, article: 'le ' },
  {
    pattern: /^(?:ligue|liga|premier league|serie|bundesliga|coupe|champions cup|fa cup|copa|nba)/,
    article: 'la ',
  },
];

/** Why something is shown to whoever follows this interest. */
export function reasonFor({ kind, label }: Interest): string {
  if (kind === 'team') {
    return `Vous suivez ${TEAM_ARTICLES.get(fold(label)) ?? articleIn(NATIONAL_TEAM_ARTICLES, label)}${label}`;
  }
  if (kind !== 'competition') return `Votre envie : ${label}`;
  return `Vous suivez ${articleIn(COMPETITION_ARTICLES, label)}${label}`;
}

/**
 * The first pattern that fits wins, and a label that fits none gets no article, as in "Vous suivez
 * Roland-Garros".
 */
function articleIn(articles: typeof COMPETITION_ARTICLES, label: string): string {
  return articles.find(({ pattern }) => pattern.test(fold(label)))?.article ?? '';
}
