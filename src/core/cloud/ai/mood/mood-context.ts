/*
 * Turns the selected items into the request that the AI gets for a mood. Each item that passes
 * becomes a short, scrubbed candidate under a number such as "t1", and the map from numbers to
 * keys stays on our side. The caller needs that map to read the answer.
 */
import { AI_TITLE_CHARS, type AiCandidate, candidateOf, safeGenres } from '@/core/cloud/ai/safe-input';
import { scrubText } from '@/core/cloud/ai/scrub-text';
import type { MoodItem } from './mood-items';
import { type Mood, type PartOfDay, partOfDay } from './moods';
import { isAdultEntry, MOOD_CONTEXT_MAX } from './select-candidates';

/**
 * With five candidates or fewer, no request is built and the picks are local.
 */
const MOOD_MIN_FOR_AI = 6;

const GENRES_PER_ITEM = 3;
const PLOT_CHARS = 160;

type MoodRequest = {
  mood: { id: string; label: string };
  when: PartOfDay;
  context: AiCandidate[];
  lang: 'fr';
};

/** The service sees numbered items; `keyOf` maps the numbers in its response back to our items. */
export type MoodContext = { request: MoodRequest; keyOf: Map<string, string> };

/** Null when there is too little for the AI to choose from. */
export function buildMoodContext(mood: Mood, time: number, items: readonly MoodItem[]): MoodContext | null {
  const context: AiCandidate[] = [];
  const keyOf = new Map<string, string>();
  for (const item of items) {
    if (context.length >= MOOD_CONTEXT_MAX) break;
    // The number comes from what was kept, not from the place in the list. If the first item is
    // refused, the second becomes "t1" and no number is skipped.
    const candidate = isAdultEntry(item) ? null : contextItem(`t${context.length + 1}`, item);
    if (!candidate) continue;
    context.push(candidate);
    keyOf.set(candidate.id, item.key);
  }
  if (context.length < MOOD_MIN_FOR_AI) return null;
  return {
    request: { mood: { id: mood.id, label: mood.label }, when: partOfDay(time), context, lang: 'fr' },
    keyOf,
  };
}

function contextItem(id: string, { kind, title, year, genres, plot }: MoodItem): AiCandidate | null {
  // Counts towards the plot's 160 characters: its 22 leave 138 for the description.
  const lead = kind === 'channel' ? 'En direct maintenant. ' : '';
  // Texts are scrubbed before they are cut, since half an address might no longer be recognised.
  return candidateOf({
    id,
    year,
    title: scrubText(title).slice(0, AI_TITLE_CHARS).trim(),
    genres: safeGenres(genres, GENRES_PER_ITEM),
    plot: (lead + scrubText(plot ?? '')).slice(0, PLOT_CHARS).trim(),
  });
}
