/*
 * Defines the badges as plain data, which `evaluateBadges` turns into statuses. Each entry ties
 * display texts to one numeric field of `RewardFacts` and to the three amounts that earn its
 * levels. Adding a badge on an existing fact needs just a new entry, since the evaluation has no
 * code per badge.
 */
import type { RewardFacts } from './facts';

export type BadgeDefinition = {
  /**
   * Also the key under which the announced level is stored. Changing it makes levels already
   * earned count as new and be announced again.
   */
  id: string;
  emoji: string;
  title: string;
  hint: string;
  /** Bronze, silver and gold. */
  thresholds: readonly [number, number, number];
  /**
   * Printed after the numbers in the progress text, as in "12 / 50 favoris".
   */
  unit: string;
  value: keyof RewardFacts;
};

/**
 * Thresholds must ascend, because the number of thresholds reached serves as the index of the next
 * one. With [10, 50, 100] and 12 films, one is reached, so the next is 50. The order of entries is
 * also the order in which several new badges are named in a message. Some hints spell out their
 * thresholds, so change both together.
 */
export const BADGES: readonly BadgeDefinition[] = [
  {
    id: 'noctambule',
    emoji: '🦉',
    title: 'Noctambule',
    hint: 'Lancez des séances après minuit : la nuit est à vous.',
    thresholds: [3, 10, 25],
    unit: 'séances après minuit',
    value: 'lateNightPlays',
  },
  {
    id: 'hockey',
    emoji: '🏒',
    title: 'Fan de hockey',
    hint: 'Ajoutez une envie hockey ou regardez des matchs de hockey.',
    thresholds: [3, 10, 30],
    unit: 'points de fan',
    value: 'hockeyScore',
  },
  {
    id: 'foot',
    emoji: '⚽',
    title: 'Fan de foot',
    hint: 'Ajoutez une envie foot ou regardez des matchs de football.',
    thresholds: [3, 10, 30],
    unit: 'points de fan',
    value: 'footScore',
  },
  {
    id: 'cinephile',
    emoji: '🍿',
    title: 'Cinéphile',
    hint: 'Regardez des films : 10, 50 puis 100 titres différents.',
    thresholds: [10, 50, 100],
    unit: 'films vus',
    value: 'moviesWatched',
  },
  {
    id: 'marathonien',
    emoji: '📺',
    title: 'Marathonien',
    hint: 'Enchaînez les épisodes d’une même série.',
    thresholds: [5, 15, 40],
    unit: 'épisodes d’une même série',
    value: 'bingeEpisodes',
  },
  {
    id: 'globe-trotter',
    emoji: '🌍',
    title: 'Globe-trotter',
    hint: 'Regardez des programmes dans plusieurs langues.',
    thresholds: [2, 3, 5],
    unit: 'langues regardées',
    value: 'languages',
  },
  {
    id: 'chasseur-de-pubs',
    emoji: '🛡️',
    title: 'Chasseur de pubs',
    hint: 'Lisez des articles dans Ivro : les publicités sont écartées pour vous.',
    thresholds: [25, 250, 1000],
    unit: 'pubs bloquées',
    value: 'adsBlocked',
  },
  {
    id: 'premiers-favoris',
    emoji: '❤️',
    title: 'Premiers favoris',
    hint: 'Mettez des chaînes, des films ou des séries en favoris.',
    thresholds: [1, 10, 50],
    unit: 'favoris',
    value: 'favorites',
  },
  {
    id: 'fidele',
    emoji: '🎯',
    title: 'Fidèle',
    hint: 'Regardez quelque chose chaque jour : 7, 30 puis 100 jours d’affilée.',
    thresholds: [7, 30, 100],
    unit: 'jours d’affilée',
    value: 'bestStreak',
  },
];
