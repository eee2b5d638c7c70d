import { fold } from '@/core/base';
import type { Interest } from '@/core/store';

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

const COMPETITION_ARTICLES = [
  { pattern: /^(?:top|tournoi) /, article: 'le ' },
  {
    pattern: /^(?:ligue|liga|premier league|serie|bundesliga|coupe|champions cup|fa cup|copa|nba)/,
    article: 'la ',
  },
];

/** Why something is shown to whoever follows this interest. */
export function reasonFor({ kind, label }: Interest): string {
  if (kind === 'team') return `Vous suivez ${TEAM_ARTICLES.get(fold(label)) ?? ''}${label}`;
  if (kind !== 'competition') return `Votre envie : ${label}`;
  const article = COMPETITION_ARTICLES.find(({ pattern }) => pattern.test(fold(label)))?.article ?? '';
  return `Vous suivez ${article}${label}`;
}
