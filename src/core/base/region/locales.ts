const COUNTRY_OF_LANGUAGE = new Map([
  ['fr', 'FR'],
  ['es', 'ES'],
  ['de', 'DE'],
  ['pt', 'BR'],
  ['hi', 'IN'],
]);

export function countryOfLocale(tag?: string | null): string | null {
  return tag?.match(/[-_]([A-Za-z]{2})(?=[-_]|$)/)?.[1]?.toUpperCase() ?? null;
}

export function languageOfLocale(tag?: string | null): string | null {
  return tag?.match(/^[A-Za-z]{2,3}(?=[-_]|$)/)?.[0].toLowerCase() ?? null;
}

/** The country a tag names, or else the one its language most likely stands for. */
export function countryOfLanguageTag(tag: string): string | null {
  return countryOfLocale(tag) ?? COUNTRY_OF_LANGUAGE.get(languageOfLocale(tag) ?? '') ?? null;
}
