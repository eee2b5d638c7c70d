/*
 * Turns the data read for a catalogue into the ordered list of sections drawn under its hero. Each
 * candidate rail goes through `rail`, which gives `false` when it has too few titles, and the gaps
 * are removed at the end. Before that, titles already offered higher up are taken out of the
 * picks, the trends and the recent ones, so the order of these steps matters.
 */
import { vodAudioExamCopy } from '@/core/base';
import type { VodKind } from '@/core/store';
import type { ContinueWatchingItem, Poster } from '@/core/vod';
import type { CatalogueFilter } from '@/features/catalogue/filter/catalogue-filter';
import { quoted } from '@/ui';
import { type CatalogueData, RAIL_LENGTH } from './catalogue-data';

const MIN_RAIL_TITLES = 3;

const WORDS = {
  movie: {
    fallbackWhy: 'les mieux notés de vos sources',
    unconfirmed: 'La source ne dit pas la langue de ces films. Ivro la vérifie dans chaque fichier.',
    recent: 'Récemment ajoutés',
    waiting: 'Pas encore assez de titres pour : ',
  },
  series: {
    fallbackWhy: 'les mieux notées de vos sources',
    unconfirmed: 'La source ne dit pas la langue de ces séries. Ivro la vérifie au fil de l’analyse.',
    recent: 'Récemment ajoutées',
    waiting: 'Pas encore assez de séries pour : ',
  },
};

type Rail = {
  title: string;
  why?: string;
  items: readonly Poster[];
  /** What "Tout voir" narrows the catalogue to. */
  more?: Partial<CatalogueFilter>;
};

export type Section = { key: string } & (
  | ({ kind: 'rail' } & Rail)
  | { kind: 'resume'; items: readonly ContinueWatchingItem[] }
  | { kind: 'note'; text: string }
);

/** What a catalogue offers under its hero while nothing narrows it. The first rails don't repeat the hero. */
export function discoverySections(kind: VodKind, data: CatalogueData): Section[] {
  // The "because" and genre rails aren't compared with the others, so a title may appear there
  // again.
  const { heroes, forYou, resume, view } = data;
  const words = WORDS[kind];
  const picks = rail('for-you', {
    title: 'Pour vous',
    why: forYou.why ?? words.fallbackWhy,
    items: without(forYou.items, heroes),
  });
  // Until the user has a taste, the picks are the best rated too.
  const shown = picks && forYou.why === null ? [...heroes, ...forYou.items] : heroes;
  // `recent` later loses these trends as well as `shown`. At most 5 heroes, 18 picks and 18 trends
  // are asked for, 41 in all, out of 59 recent titles read, which still leaves 18 for a full rail.
  const trends = without(data.trends, shown);
  const audioLine = kind === 'movie' ? vodAudioExamCopy(data.progress) : undefined;

  // The order here is the order on the page. Keys carry a prefix where a list makes several rails,
  // so that a genre can't clash with a fixed key.
  const sections: (Section | false)[] = [
    kind === 'series' && resume.length > 0 && { kind: 'resume', key: 'resume', items: resume },
    picks,
    ...data.because.map(({ seed, items }) =>
      rail(`because:${seed.id}`, { title: `Parce que vous avez regardé ${quoted(seed.title)}`, items }),
    ),
    rail(
      'unconfirmed',
      {
        title: 'Langue à confirmer',
        why: audioLine ?? words.unconfirmed,
        items: data.unconfirmed,
        more: { all: true, toConfirm: true },
      },
      1,
    ),
    rail('trends', {
      title: 'Tendances dans mes sources',
      items: trends,
      more: { all: true, sort: 'rating' },
    }),
    rail('recent', {
      title: words.recent,
      items: without(data.recent, [...shown, ...trends]).slice(0, RAIL_LENGTH),
      more: { all: true },
    }),
    ...data.rails.map(({ genre, items }) =>
      rail(`genre:${genre}`, { title: genre, items, more: { all: true, genre } }, 1),
    ),
    view.waitingGenres.length > 0 && {
      kind: 'note',
      key: 'waiting',
      text: `${words.waiting}${waitingLine(view.waitingGenres)}`,
    },
  ];
  // Comparing with `false` also narrows the type to `Section`.
  return sections.filter((section) => section !== false);
}

/**
 * Expects at least one genre, which the caller checks. "Drame" and "Western" give "Drame, Western.
 * Ces genres apparaîtront d’eux-mêmes."
 */
function waitingLine(genres: readonly string[]): string {
  const promise =
    genres.length > 1 ? 'Ces genres apparaîtront d’eux-mêmes' : 'Ce genre apparaîtra de lui-même';
  return `${genres.join(', ')}. ${promise}.`;
}

/**
 * Two titles are too few by default, while the rails that pass 1 appear from their first title. An
 * empty rail is dropped either way.
 */
function rail(key: string, content: Rail, minTitles = MIN_RAIL_TITLES): Section | false {
  return content.items.length >= minTitles && { kind: 'rail', key, ...content };
}

/**
 * Matches by id, since the same title may come from separate queries as different objects. The
 * order of `items` is kept.
 */
function without(items: readonly Poster[], shown: readonly Poster[]): Poster[] {
  const ids = new Set(shown.map(({ id }) => id));
  return items.filter(({ id }) => !ids.has(id));
}
