/*
 * Turns the untyped JSON of an AI reply into a typed value, or into null or an empty map when
 * nothing usable is left. The shape is checked first; then ids are held against the offered ones,
 * so a reply can't bring in a work that wasn't sent, and texts meant for display go through
 * `showable`. Picks and taglines share `linesOf`, which drops bad entries one by one, while
 * vectors are accepted or refused as a whole.
 */
import { collapseSpaces, isRecord, textsOf, uniqueBy } from '@/core/base';

const ANSWER_CHARS = 240;
const WHY_CHARS = 160;
const TAGLINE_CHARS = 90;
const MAX_MOOD_PICKS = 3;

export type AskAnswer = { answer: string; ids: string[] };
export type MoodAnswer = { picks: { id: string; why: string }[] };

/** A vector is null where its text was not sent. */
export type EmbedAnswer = { model: string; dims: number; vectors: (number[] | null)[] };

export function readEmbedAnswer(json: unknown, count: number): EmbedAnswer | null {
  if (!isRecord(json)) return null;
  const { model, dims, vectors } = json;
  if (typeof model !== 'string' || typeof dims !== 'number' || !Array.isArray(vectors)) return null;
  const isVector = (vector: unknown) =>
    Array.isArray(vector) && vector.length === dims && vector.every((value) => typeof value === 'number');
  // Vectors are matched to texts by position, so a missing, extra or malformed one rejects the
  // whole reply.
  return vectors.length === count && vectors.every(isVector) ? { model, dims, vectors } : null;
}

export function readAskAnswer(json: unknown, offered: readonly string[]): AskAnswer | null {
  if (!isRecord(json)) return null;
  const answer = showable(json.answer, ANSWER_CHARS);
  // Ids b, a, b, x with a and b offered leave b, a. An answer left without ids counts as none.
  const ids = [...new Set(textsOf(json.ids))].filter((id) => offered.includes(id));
  return answer && ids.length > 0 ? { answer, ids } : null;
}

export function readMoodAnswer(json: unknown, offered: readonly string[]): MoodAnswer | null {
  const valid = linesOf(json, { list: 'picks', field: 'why', maxChars: WHY_CHARS }, offered);
  // Duplicates go before the cut to three, so a repeated id can't take up a place.
  const picks = uniqueBy(valid, ([id]) => id).map(([id, why]) => ({ id, why }));
  return picks.length > 0 ? { picks: picks.slice(0, MAX_MOOD_PICKS) } : null;
}

export function readTaglines(json: unknown, offered: readonly string[]): Map<string, string> {
  // If an id comes twice, the later line wins.
  return new Map(linesOf(json, { list: 'taglines', field: 'line', maxChars: TAGLINE_CHARS }, offered));
}

export function hasLink(text: string): boolean {
  return /https?:|www\./i.test(text);
}

function linesOf(
  json: unknown,
  { list, field, maxChars }: { list: string; field: string; maxChars: number },
  offered: readonly string[],
): [id: string, line: string][] {
  const entries = isRecord(json) ? json[list] : null;
  if (!Array.isArray(entries)) return [];
  return entries.filter(isRecord).flatMap(({ id, [field]: text }) => {
    const line = showable(text, maxChars);
    return typeof id === 'string' && offered.includes(id) && line ? [[id, line]] : [];
  });
}

/** A model can be talked into advertising by a plot it reads: no text with a link or an address is shown. */
function showable(value: unknown, maxChars: number): string | null {
  const text = typeof value === 'string' ? collapseSpaces(value) : '';
  // Length is measured once spaces are collapsed, and a text that is too long is dropped, not cut.
  return text && text.length <= maxChars && !hasLink(text) && !text.includes('@') ? text : null;
}
