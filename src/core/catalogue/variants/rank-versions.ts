import { type AudioVersion, compareFrench } from '@/core/base';
import { MIN_LANGUAGE_CONFIDENCE } from '@/core/catalogue/classification/language';
import { QUALITY_RANK } from '@/core/catalogue/tables/name-tokens';
import { isForeignLanguage } from '@/core/catalogue/text/curated-filter';
import type { Variant } from '@/core/store';

type Version = Pick<
  Variant,
  | 'id'
  | 'language'
  | 'languageConfidence'
  | 'audioLanguages'
  | 'audioVersion'
  | 'quality'
  | 'attempts'
  | 'successes'
  | 'sourcePriority'
>;

export type RankedVersion<V extends Version = Variant> = { version: V; score: number; stable: boolean };

// Each criterion outweighs all those below it together.
const STABLE_POINTS = 100_000;
const AUDIO_STEP_POINTS = 1000;
const SUCCESS_POINTS = 100;
const QUALITY_STEP_POINTS = 10;

const FRENCH = ['fr'];
const UNTRIED_SUCCESS_RATE = 0.5;
const UNSTABLE_AFTER_FAILURES = 2;

/** The versions of one film or episode, the most recommended first. */
export function rankVersions<V extends Version>(
  versions: readonly V[],
  audioOrder: readonly AudioVersion[],
): RankedVersion<V>[] {
  return versions
    .map((version) => scoreVersion(version, audioOrder))
    .sort(
      (a, b) =>
        standingOf(b) - standingOf(a) ||
        Number(saysMulti(b.version)) - Number(saysMulti(a.version)) ||
        compareFrench(a.version.id, b.version.id),
    );
}

/** A version whose language nobody knows may be French: it stands before a foreign one of a better quality. */
function standingOf({ version, score }: RankedVersion<Version>): number {
  return isForeign(version) ? score - AUDIO_STEP_POINTS / 2 : score;
}

/** Of two equal French versions, it surely has the original sound too. */
function saysMulti({ audioVersion }: Version): boolean {
  return audioVersion === 'MULTI';
}

function scoreVersion<V extends Version>(version: V, audioOrder: readonly AudioVersion[]): RankedVersion<V> {
  const { quality, attempts, successes, sourcePriority } = version;
  const stable = successes > 0 || attempts < UNSTABLE_AFTER_FAILURES;
  const audioVersion = saidVersion(version);
  const audioPosition = audioVersion ? audioOrder.indexOf(audioVersion) : -1;
  const score =
    (stable ? STABLE_POINTS : 0) +
    (audioPosition < 0 ? 0 : (audioOrder.length - audioPosition) * AUDIO_STEP_POINTS) +
    (attempts > 0 ? successes / attempts : UNTRIED_SUCCESS_RATE) * SUCCESS_POINTS +
    (quality ? QUALITY_RANK[quality] * QUALITY_STEP_POINTS : 0) -
    sourcePriority;
  return { version, score, stable };
}

function saidVersion(version: Version): AudioVersion | null {
  // A file may lack the French sound that its name promises.
  if (isForeign(version) && version.audioVersion !== 'VO') return null;
  // "FR - Dune" doesn't say how it was dubbed, or whether it has other tracks.
  return version.audioVersion ?? (version.language === 'fr' ? 'MULTI' : null);
}

function isForeign(version: Version): boolean {
  return isKnownForeign(version, FRENCH);
}

/** Whether it is known to have no sound in these languages. French subtitles make up for that. */
export function isKnownForeign(
  {
    language,
    languageConfidence,
    audioLanguages,
    audioVersion,
  }: Pick<Version, 'language' | 'languageConfidence' | 'audioLanguages' | 'audioVersion'>,
  languages: readonly string[],
): boolean {
  return (
    audioVersion !== 'VOSTFR' &&
    languageConfidence >= MIN_LANGUAGE_CONFIDENCE &&
    isForeignLanguage(language, languages) &&
    !audioLanguages?.some((heard) => languages.includes(heard))
  );
}
