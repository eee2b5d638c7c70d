/*
 * Chooses one fixed profile for a viewer from watch time, genres, matches, hours and channels. The
 * conditions are tried in order and the first that holds decides, so moving one changes the result
 * for viewers who meet several. Shares are fractions from 0 to 1, and an empty total gives a share
 * of 0, which keeps every division defined.
 */
import { fold, HOUR_MS, MINUTE_MS, sumBy, wholeWords } from '@/core/base';
import type { RankedTotal } from './ranked-totals';

const MIN_TOTAL_MS = 2 * HOUR_MS;
const SUPPORTER_MATCHES = 10;
const SPORT_SHARE = 0.2;
const NIGHT_SHARE = 0.4;
const NEWS_SHARE = 0.3;
const MAJORITY_SHARE = 0.5;
const ZAPPER_CHANNELS = 20;
const ZAPPER_STAY_MS = 15 * MINUTE_MS;
/**
 * These are positions in a heatmap row, from 23:00 up to 04:59.
 */
const NIGHT_HOURS = [23, 0, 1, 2, 3, 4];

const SPORT_WORDS = wholeWords(
  'sport',
  'sports',
  'football',
  'foot',
  'rugby',
  'basket',
  'handball',
  'tennis',
  'hockey',
  'cyclisme',
  'formule 1',
  'f1',
  'moto',
  'golf',
  'boxe',
);
/**
 * The words are tested against folded labels, so they are written in folded form, "actualite"
 * without its accent.
 */
const NEWS_WORDS = wholeWords(
  'info',
  'information',
  'informations',
  'actualite',
  'actualites',
  'journal',
  'news',
  'politique',
);

const PERSONALITIES = {
  curieux: {
    id: 'curieux',
    title: 'Le Curieux',
    line: 'Une année toute neuve : Ivro a hâte de vous surprendre.',
  },
  supporter: {
    id: 'supporter',
    title: 'Le Supporter',
    line: 'Vous vivez les matchs en direct, et ça s’entend jusque chez les voisins.',
  },
  noctambule: { id: 'noctambule', title: 'Le Noctambule', line: 'Quand la ville dort, vous, vous regardez.' },
  cinephile: {
    id: 'cinephile',
    title: 'Le Cinéphile',
    line: 'Le générique de fin ? Vous le regardez jusqu’au bout.',
  },
  marathonien: {
    id: 'marathonien',
    title: 'Le Marathonien',
    line: '« Encore un épisode » : votre phrase préférée.',
  },
  informe: {
    id: 'informe',
    title: 'L’Œil sur l’info',
    line: 'Rien ne vous échappe : vous savez avant tout le monde.',
  },
  fidele: {
    id: 'fidele',
    title: 'Le Fidèle',
    line: 'Une chaîne, un rendez-vous : la fidélité, c’est votre style.',
  },
  zappeur: { id: 'zappeur', title: 'Le Zappeur', line: 'La télécommande n’a aucun secret pour vous.' },
  eclectique: {
    id: 'eclectique',
    title: 'L’Éclectique',
    line: 'Du direct, des films, des séries : vous goûtez à tout.',
  },
} as const;

/**
 * Derived from the table, so a new profile needs its entry there before personalityIdOf can return
 * it.
 */
type PersonalityId = keyof typeof PERSONALITIES;

export type PersonalityProfile = { id: PersonalityId; title: string; line: string };

export type PersonalityInput = {
  totalMs: number;
  byKind: { live: number; movie: number; series: number };
  genres: readonly RankedTotal[];
  matches: number;
  heatmap: readonly (readonly number[])[];
  /** The most watched first. */
  channels: readonly RankedTotal[];
};

export function spectatorPersonality(input: PersonalityInput): PersonalityProfile {
  return PERSONALITIES[personalityIdOf(input)];
}

function personalityIdOf({
  totalMs,
  byKind,
  genres,
  matches,
  heatmap,
  channels,
}: PersonalityInput): PersonalityId {
  const share = (watchedMs: number) => ratio(watchedMs, totalMs);
  // A genre that matches several words still adds its time once.
  const genreShare = (topicWords: RegExp) =>
    share(sumBy(genres, ({ label, watchedMs }) => (topicWords.test(fold(label)) ? watchedMs : 0)));

  // This comes first because shares mean little over a short time: a single film of 90 minutes
  // would make a film share of 1.
  if (totalMs < MIN_TOTAL_MS) return 'curieux';
  // Either condition is enough: with no match counted, 30 minutes of sport in 2 hours is a share
  // of 0.25 and passes.
  if (matches >= SUPPORTER_MATCHES || genreShare(SPORT_WORDS) >= SPORT_SHARE) return 'supporter';
  if (nightShare(heatmap) >= NIGHT_SHARE) return 'noctambule';
  // With films and series at exactly half each, films win because they are tried first.
  if (share(byKind.movie) >= MAJORITY_SHARE) return 'cinephile';
  if (share(byKind.series) >= MAJORITY_SHARE) return 'marathonien';
  if (genreShare(NEWS_WORDS) >= NEWS_SHARE) return 'informe';

  // Measured against live time, not the whole: with 10 hours in all, 6 live and 3 on the first
  // channel, the shares are 0.6 and 0.5, and both reach the limit. It relies on the channels being
  // sorted.
  const firstChannelShare = ratio(channels[0]?.watchedMs ?? 0, byKind.live);
  if (share(byKind.live) >= MAJORITY_SHARE && firstChannelShare >= MAJORITY_SHARE) return 'fidele';
  const channelPlays = sumBy(channels, ({ plays }) => plays);
  // The average stay is live time per play: 10 hours over 50 plays is 12 minutes, short enough,
  // while 40 plays give exactly 15 and fail.
  const isZapper = channels.length >= ZAPPER_CHANNELS && ratio(byKind.live, channelPlays) < ZAPPER_STAY_MS;
  return isZapper ? 'zappeur' : 'eclectique';
}

function nightShare(heatmap: PersonalityInput['heatmap']): number {
  const nightMs = sumBy(heatmap, (day) => sumBy(NIGHT_HOURS, (hour) => day[hour] ?? 0));
  // The night is compared with the heatmap's own sum, not with totalMs.
  const wholeMs = sumBy(heatmap.flat(), (cellMs) => cellMs);
  return ratio(nightMs, wholeMs);
}

function ratio(part: number, whole: number): number {
  return whole > 0 ? part / whole : 0;
}
