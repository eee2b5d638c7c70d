/*
 * Words the section that says where a match can be watched. watchSummary builds one phrase from
 * the preferred languages and uses it in the title and, through noteOf, in the note below.
 * viaLabel separately explains why a single channel is listed: the guide announces the match, or
 * the channel usually shows this competition.
 */
import { joinWithEt } from '@/core/base';
import type { MatchChannelRow, MatchChannels } from '@/core/library';

export type WatchSummary = { title: string; note: string | null };

/**
 * Only what the note reads: the items of `others` are merely counted, so their shape doesn't
 * matter.
 */
type Channels = Pick<MatchChannels, 'usual'> & {
  mine: readonly Pick<MatchChannelRow, 'via' | 'multiplex'>[];
  others: readonly unknown[];
};

const MAX_LANGUAGES_NAMED = 2;

const LANGUAGE_NAMES = new Map([
  ['fr', 'français'],
  ['en', 'anglais'],
  ['es', 'espagnol'],
  ['de', 'allemand'],
  ['it', 'italien'],
  ['pt', 'portugais'],
  ['ar', 'arabe'],
  ['nl', 'néerlandais'],
  ['tr', 'turc'],
  ['pl', 'polonais'],
  ['ru', 'russe'],
]);

const BROADCASTER_NOTE = 'Diffuseur habituel de cette compétition : vérifiez le programme de la chaîne.';
const MULTIPLEX_NOTE =
  'Les matchs joués en même temps passent sur les chaînes Live : le numéro change chaque soir.';

export function languageName(code: string): string {
  return LANGUAGE_NAMES.get(code) ?? code.toUpperCase();
}

/** "en français et en anglais" */
function inLanguages(codes: readonly string[]): string {
  return joinWithEt(codes.map((code) => `en ${languageName(code)}`));
}

export function watchSummary(
  channels: Channels,
  preferredLanguages: readonly string[],
  finished: boolean,
): WatchSummary {
  // Languages past the second are left out to keep the title short. Without any, the title ends
  // early, but the note needs words in the middle of its sentence and falls back on "dans votre
  // langue".
  const phrase = inLanguages(preferredLanguages.slice(0, MAX_LANGUAGES_NAMED));
  return {
    title: phrase ? `Où le regarder ${phrase}` : 'Où le regarder',
    note: noteOf(channels, phrase || 'dans votre langue', finished),
  };
}

export function viaLabel({
  via,
  airing,
  broadcaster,
}: Pick<MatchChannelRow, 'via' | 'airing' | 'broadcaster'>): string {
  if (via === 'programme') return airing ? 'En ce moment' : 'Au programme du guide';
  return broadcaster ? `Diffuseur habituel · ${broadcaster}` : 'Diffuseur habituel';
}

/**
 * The first rule that applies wins, so the order matters. A channel whose guide lists the match
 * needs no warning, even beside others that are only usual broadcasters. Once the match is
 * finished, `usual` is no longer mentioned.
 */
function noteOf({ mine, others, usual }: Channels, phrase: string, finished: boolean): string | null {
  if (mine.some(({ via }) => via === 'programme')) return null;
  if (mine.some(({ multiplex }) => multiplex)) return `${BROADCASTER_NOTE} ${MULTIPLEX_NOTE}`;
  if (mine.length > 0) return BROADCASTER_NOTE;
  if (finished && others.length > 0) return null;
  if (finished) return 'Le match est terminé et aucune chaîne de votre guide ne le garde.';
  const none = `Aucune chaîne de votre compte ne le diffuse ${phrase} d’après le guide.`;
  return usual ? `${none} Il passe en général sur ${usual}.` : none;
}
