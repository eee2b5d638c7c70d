import { decodeEntities, isRecord } from '@/core/base';

export type AnswerObject = Record<string, unknown>;

// Panels write the same field as a text, as a number or not at all, depending on their version.

/** Some panels escape their texts as a web page would: "L&#039;Équipe". */
export function textOf(value: unknown): string | null {
  if (typeof value === 'string') return decodeEntities(value).trim() || null;
  return typeof value === 'number' ? String(value) : null;
}

export function numberOf(value: unknown): number | null {
  const number = typeof value === 'string' ? Number.parseInt(value, 10) : value;
  return typeof number === 'number' && Math.abs(number) <= Number.MAX_SAFE_INTEGER ? number : null;
}

export function objectAt(value: unknown, field: string): AnswerObject | null {
  const member = isRecord(value) ? value[field] : null;
  return isRecord(member) ? member : null;
}

/** The items of a list, which some panels write as an object: `{"0": {…}, "2": {…}}`. */
export function itemsOf(answer: unknown): unknown[] {
  if (Array.isArray(answer)) return answer;
  return isRecord(answer) ? Object.values(answer) : [];
}

/** The texts of these values; a value without one is left out. */
export function presentValues(values: AnswerObject): Record<string, string> {
  const texts: Record<string, string> = {};
  for (const name in values) {
    const text = textOf(values[name]);
    if (text !== null) texts[name] = text;
  }
  return texts;
}
