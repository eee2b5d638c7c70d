/*
 * Finds the language of the audio track that an info answer describes and weighs how likely it is
 * the main one. A missing track, missing tags or an unknown language all end in null.
 */
import { type AnswerObject, objectAt } from './answer-values';
import { languageCodeOf } from './language-code';

/** `weight` says how far the language can be trusted as the item's main audio. */
export type AudioProbe = { language: string; weight: 0.8 | 0.2 };

const LAST_LEADING_TRACK = 2;

export function audioProbeOf(answer: unknown): AudioProbe | null {
  const audio = objectAt(objectAt(answer, 'info'), 'audio');
  const tags = objectAt(audio, 'tags');
  const language = typeof tags?.language === 'string' ? languageCodeOf(tags.language) : null;
  if (!audio || !tags || !language) return null;
  return { language, weight: isDefaultTrack(audio) || isLeadingOriginal(audio, tags) ? 0.8 : 0.2 };
}

/**
 * Takes the bare info object of an episode and wraps it again, because `audioProbeOf` looks for an
 * `info` field.
 */
export function episodeAudioOf(info: unknown): AudioProbe | null {
  return audioProbeOf({ info });
}

function isDefaultTrack(audio: AnswerObject): boolean {
  const flag = objectAt(audio, 'disposition')?.default;
  return flag === 1 || flag === '1';
}

function isLeadingOriginal({ index }: AnswerObject, { title }: AnswerObject): boolean {
  // Indexes 0 to 2 count as leading; a track without a numeric index does not.
  const isLeading = typeof index === 'number' && index <= LAST_LEADING_TRACK;
  return isLeading && typeof title === 'string' && /\boriginal\b/i.test(title);
}
