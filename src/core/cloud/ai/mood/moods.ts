/*
 * Holds the fixed table of moods and the division of the day into parts. A mood steers the whole
 * suggestion: its kinds and first genres decide what is loaded, its genres, keywords and weight
 * decide the score, and its texts appear in the reasons. Adding a mood takes only a new entry
 * here, as the rest of the code reads these fields.
 */
import { localHour } from '@/core/base';

export type MoodKind = 'movie' | 'series' | 'channel';

export type Mood = {
  /**
   * Finds the mood, goes to the AI and is part of the daily seed, so renaming one also reshuffles
   * its local picks.
   */
  id: string;
  emoji: string;
  /**
   * Sent to the AI together with the id; the hint is not.
   */
  label: string;
  hint: string;
  /** Opens the reason given for a local pick. */
  reason: string;
  /** The points that the best placed item of a list gets for its place. */
  rankWeight: number;
  /**
   * Limits both what is loaded and what is selected, so "bigfilm" never suggests a channel.
   */
  kinds: readonly MoodKind[];
  /**
   * Each match gives 3 points, and must be the whole genre apart from folding: "Comédie" doesn't
   * match "Comédie dramatique". The first three are also the ones whose lists are loaded, so put
   * the most typical first.
   */
  genres: readonly string[];
  /**
   * One match is enough to shut an item out, even when unrelated items are let in.
   */
  avoid: readonly string[];
  /**
   * Searched for inside the folded title, plot and genres, also within longer words. One hit or
   * several give the same 2 points.
   */
  keywords: readonly string[];
};

/**
 * These words go to the AI as they are, in the request's "when".
 */
export type PartOfDay = 'matin' | 'après-midi' | 'soir' | 'nuit';

const ALL_KINDS: readonly MoodKind[] = ['movie', 'series', 'channel'];

/**
 * Splits on a comma and a space, so a name may contain spaces, as "one man show" does.
 */
const list = (names: string) => names.split(', ');

/**
 * The weights set place against fit. At 6, the top of a list is worth as much to "bigfilm" as two
 * matching genres; at 1, "sport" goes mostly by subject.
 */
export const MOODS: readonly Mood[] = [
  {
    id: 'comedy',
    emoji: '😂',
    label: 'Comédie',
    hint: 'Pour rire un bon coup',
    reason: 'Pour rire un bon coup',
    rankWeight: 2,
    kinds: ALL_KINDS,
    genres: list('Comédie, Comédie dramatique, Humour'),
    avoid: list('Horreur, Guerre'),
    keywords: list('humour, comique, sketch, one man show, rire, burlesque'),
  },
  {
    id: 'thrill',
    emoji: '😱',
    label: 'Frissons',
    hint: 'Suspense et sueurs froides',
    reason: 'De quoi frissonner',
    rankWeight: 2,
    kinds: ALL_KINDS,
    genres: list('Horreur, Thriller, Mystère, Policier, Crime, Épouvante'),
    avoid: list('Famille, Jeunesse, Animation'),
    keywords: list('frisson, suspense, enquête, meurtre, terreur, angoisse'),
  },
  {
    id: 'family',
    emoji: '👨\u200d👩\u200d👧',
    label: 'En famille',
    hint: 'Pour tout le monde sur le canapé',
    reason: 'À partager en famille',
    rankWeight: 2,
    kinds: ALL_KINDS,
    genres: list('Famille, Animation, Jeunesse, Aventure, Fantastique'),
    avoid: list('Horreur, Thriller, Guerre, Crime'),
    keywords: list('famille, enfants, dessin anime, jeunesse'),
  },
  {
    id: 'sport',
    emoji: '⚽',
    label: 'Sport',
    hint: 'Un match, un direct',
    reason: 'Du sport à suivre',
    rankWeight: 1,
    kinds: ALL_KINDS,
    genres: ['Sport'],
    avoid: [],
    keywords: list(
      'football, ligue 1, ligue des champions, match, rugby, tennis, basket, formule 1, cyclisme, handball, golf, sport',
    ),
  },
  {
    id: 'bigfilm',
    emoji: '🎬',
    label: 'Grand film',
    hint: 'Un film dont on se souvient',
    reason: 'Un grand film pour la soirée',
    rankWeight: 6,
    kinds: ['movie'],
    genres: list(
      'Drame, Histoire, Aventure, Science-Fiction, Action, Guerre, Western, Fantastique, Thriller, Policier, Crime',
    ),
    avoid: ['Jeunesse'],
    keywords: list('chef-d, oscar, palme, culte'),
  },
  {
    id: 'cocoon',
    emoji: '🌙',
    label: 'Cocooning',
    hint: 'Plaid, thé et douceur',
    reason: 'Pour se poser tranquillement',
    rankWeight: 2,
    kinds: ALL_KINDS,
    genres: list('Romance, Comédie, Drame, Famille, Musique, Animation'),
    avoid: list('Horreur, Guerre, Thriller, Crime'),
    keywords: list('romance, amour, douceur, cuisine, bien-etre'),
  },
  {
    id: 'discover',
    emoji: '🌍',
    label: 'Découverte',
    hint: 'Voir le monde autrement',
    reason: 'Pour voir le monde autrement',
    rankWeight: 2,
    kinds: ALL_KINDS,
    genres: list('Documentaire, Histoire, Biographie, Voyage, Musique'),
    avoid: [],
    keywords: list('documentaire, reportage, nature, voyage, decouverte, science, histoire'),
  },
];

/**
 * Null for an unknown id, which ends the suggestion before anything is loaded.
 */
export function moodById(id: string): Mood | null {
  return MOODS.find((mood) => mood.id === id) ?? null;
}

export function partOfDay(time: number): PartOfDay {
  const hour = localHour(time);
  // The night spans midnight, so it takes both ends of the day. It must be tested first, or the
  // hours 0 to 4 would count as morning.
  if (hour < 5 || hour >= 23) return 'nuit';
  if (hour < 12) return 'matin';
  return hour < 18 ? 'après-midi' : 'soir';
}
