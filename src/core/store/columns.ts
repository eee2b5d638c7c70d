import { isRecord, parseJson, textsOf } from '@/core/base';

/** A record as SQLite returns it: `Flags` are 0 or 1 and `Json` are JSON text. */
export type Stored<T, Flags extends keyof T = never, Json extends keyof T = never> = Omit<T, Flags | Json> &
  Record<Flags, number> &
  Record<Json, string | null>;

export function flag(value: boolean | undefined): 0 | 1 {
  return value ? 1 : 0;
}

export function jsonOrNull(value: object | null | undefined): string | null {
  return value ? JSON.stringify(value) : null;
}

/** Like `parseTexts`, but null when the column holds no list: unknown is not the same as empty. */
export function parseTextsOrNull(json: string | null): string[] | null {
  const value = parseJson(json);
  return Array.isArray(value) ? textsOf(value) : null;
}

/** The strings in a JSON list; empty when it can't be parsed. */
export function parseTexts(json: string | null): string[] {
  return textsOf(parseJson(json));
}

export function parseHeaders(json: string | null): Record<string, string> | null {
  const value = parseJson(json);
  if (!isRecord(value)) return null;
  const isText = (member: [string, unknown]): member is [string, string] => typeof member[1] === 'string';
  return Object.fromEntries(Object.entries(value).filter(isText));
}
