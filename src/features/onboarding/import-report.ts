/*
 * Words an import for the onboarding. `PROGRESS_ROWS` groups the import's stages into four rows,
 * which `runningRows` places before, at or after the current stage, and which `finishedRows`
 * completes with a note drawn from the result. `figuresOf` and `summaryOf` do not use the table:
 * they work from the item counts, and the summary also names the languages.
 */
import { capitalise } from '@/core/base';
import { type GuideOutcome, IMPORT_STAGES, type ImportResult, type ImportStage } from '@/core/import';
import type { ItemCounts } from '@/core/store';
import { languagesPhrase } from '@/features/languages';
import { formatCount, plural } from '@/ui';

export type ProgressRow = { label: string; state: 'waiting' | 'active' | 'done'; note: string | null };

export type Figure = { label: string; value: number };

/**
 * `first` and `last` are both included and are compared by their place in `IMPORT_STAGES`, so
 * `first` must not come after `last` there.
 */
type RowRule = {
  label: string;
  first: ImportStage;
  last: ImportStage;
  describe: (result: ImportResult, languages: readonly string[]) => string;
};

const PROGRESS_ROWS: readonly RowRule[] = [
  {
    label: 'Lecture de la playlist',
    first: 'download',
    last: 'parse',
    describe: ({ counts: { live, movies } }) =>
      plural(live, 'chaîne', 'chaînes') + (movies > 0 ? ` · ${plural(movies, 'film', 'films')}` : ''),
  },
  {
    label: 'Regroupement des doublons',
    first: 'normalize',
    last: 'dedup',
    // Channels hidden by language are unique ones too: 1200 kept and 300 hidden give 1500.
    describe: ({ counts }) => plural(counts.kept + counts.hidden, 'chaîne unique', 'chaînes uniques'),
  },
  {
    label: 'Tri par langue',
    first: 'index',
    last: 'index',
    describe: (_, languages) => capitalise(languagesPhrase(languages)),
  },
  { label: 'Association du guide TV', first: 'epg', last: 'epg', describe: ({ epg }) => describeGuide(epg) },
];

/** `progress` is that of the whole import, from 0 to 1. */
export function runningRows(stage: ImportStage, progress: number): ProgressRow[] {
  const position = IMPORT_STAGES.indexOf(stage);
  // During `dedup`, the playlist row is past its last stage and is done, the duplicates row is
  // active, and the two others wait. The stage `done` lies after every `last`, so no row stays
  // active.
  return PROGRESS_ROWS.map(({ label, first, last }) => {
    if (position > IMPORT_STAGES.indexOf(last)) return { label, state: 'done', note: null };
    if (position < IMPORT_STAGES.indexOf(first)) return { label, state: 'waiting', note: null };
    // The figure does not restart with each row: a row that becomes active takes over where the
    // previous one stopped.
    return { label, state: 'active', note: `${formatCount(progress * 100)} %` };
  });
}

export function finishedRows(result: ImportResult, languages: readonly string[]): ProgressRow[] {
  return PROGRESS_ROWS.map(({ label, describe }) => ({
    label,
    state: 'done',
    note: describe(result, languages),
  }));
}

export function figuresOf({ kept, movies, series }: ItemCounts): Figure[] {
  return [
    { label: 'chaînes', value: kept },
    { label: 'films', value: movies },
    { label: 'séries', value: series },
  ].filter(({ value }) => value > 0);
}

export function summaryOf({ kept, hidden }: ItemCounts, languages: readonly string[]): string {
  const shown = `${plural(kept, 'chaîne', 'chaînes')} en ${languagesPhrase(languages)}.`;
  if (hidden <= 0) return shown;
  // `plural` only covers the noun, so the verb has to agree separately: 1 gives « est masqué », 2
  // gives « sont masqués ».
  const verb = hidden > 1 ? 'sont masqués' : 'est masqué';
  return `${shown} ${plural(hidden, 'élément', 'éléments')} dans d’autres langues ${verb}.`;
}

function describeGuide(epg: GuideOutcome | null): string {
  if (!epg) return 'Aucun guide fourni';
  // Tested before the count, because a guide that failed can still carry matched channels.
  if (epg.failure) return 'Indisponible pour le moment';
  return plural(epg.matchedChannels, 'chaîne associée', 'chaînes associées');
}
