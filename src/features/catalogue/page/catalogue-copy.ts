/*
 * Builds the French wording of a catalogue: a summary line made from its counts, and the title,
 * text and button target for the states with nothing to show. The functions are pure: counts,
 * preferences and progress come in as arguments, and the caller decides which state applies. The
 * two functions for a catalogue without titles share one test, which separates titles hidden for
 * want of a language from the plain empty case.
 */
import { type AudioExamProgress, dottedLine, type Preferences, vodAudioExamCopy } from '@/core/base';
import type { VodKind } from '@/core/store';
import type { CatalogueSummary } from '@/core/vod';
import { plural } from '@/ui';

type LanguagePolicy = Pick<Preferences, 'hideOtherLanguages' | 'showUntaggedVod'>;

/** Why a catalogue is empty, and the page where that can be fixed. */
export type EmptyCatalogue = { title: string; text: string; action: string; route: string };

export const TO_LANGUAGES = { action: 'Langues des contenus', route: '/settings' };

/**
 * The second half of the line has room for one fact, and languages to confirm come first. Three
 * films with `toConfirm` 2 and `versions` 5 mention the 2 and leave out the 5; the versions come
 * back once `toConfirm` is 0.
 */
export function subLine(kind: VodKind, { count, toConfirm, versions, episodes }: CatalogueSummary): string {
  const unknown = toConfirm > 0 ? `${plural(toConfirm, 'langue', 'langues')} à confirmer` : null;
  if (kind === 'movie') {
    const merged = plural(versions, 'version regroupée', 'versions regroupées');
    return dottedLine(`${plural(count, 'film', 'films')} dans vos langues`, unknown ?? merged);
  }
  // `null` means there is no episode count to give, which isn't the same as 0: a count of 0 is
  // still worded.
  const listed = episodes === null ? null : plural(episodes, 'épisode', 'épisodes');
  return dottedLine(plural(count, 'série', 'séries'), unknown ?? listed);
}

export function rebuildCopy(kind: VodKind): EmptyCatalogue {
  return {
    title: 'Catalogue à reconstruire',
    text:
      kind === 'movie'
        ? 'Actualisez une source pour ranger les films déjà importés.'
        : 'Actualisez une source pour ranger les séries déjà importées.',
    action: 'Sources',
    route: '/sources',
  };
}

export function noFilmsCopy(
  policy: LanguagePolicy,
  progress: AudioExamProgress,
  { hidden }: Pick<CatalogueSummary, 'hidden'>,
): EmptyCatalogue {
  // Without any film, there is nothing to wait for.
  const audioLine = progress.total > 0 ? vodAudioExamCopy(progress) : undefined;
  const { title, text } =
    hidden > 0 && hidesUntagged(policy)
      ? {
          title: 'Aucune langue indiquée',
          text: 'Cette source ne précise pas la langue de ses films. Ivro n’affiche que les titres identifiés comme français. Les pistes audio se précisent au fil de l’usage, et le reste peut s’afficher dans Réglages.',
        }
      : {
          title: 'Aucun film dans vos langues',
          text: 'Les films apparaissent ici après la synchronisation d’une source. Les autres langues restent masquées.',
        };
  // The audio exam's line replaces the text alone. The title still comes from the branch above, so
  // both must read well together.
  return { title, text: audioLine ?? text, ...TO_LANGUAGES };
}

export function noSeriesCopy(
  policy: LanguagePolicy,
  { hidden }: Pick<CatalogueSummary, 'hidden'>,
): EmptyCatalogue {
  return hidden > 0 && hidesUntagged(policy)
    ? {
        title: 'Aucune langue indiquée',
        text: 'Cette source ne précise pas la langue de ses séries. Ivro n’affiche que les titres identifiés comme français. Le reste peut s’afficher dans Réglages.',
        ...TO_LANGUAGES,
      }
    : {
        title: 'Aucune série dans vos langues',
        text: 'Les séries apparaissent ici après la synchronisation d’une source.',
        ...TO_LANGUAGES,
      };
}

/**
 * Both settings matter: once untagged titles are shown, a `hidden` count above 0 can't be put down
 * to missing languages.
 */
function hidesUntagged({ hideOtherLanguages, showUntaggedVod }: LanguagePolicy): boolean {
  return hideOtherLanguages && !showUntaggedVod;
}
