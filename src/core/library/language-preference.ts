/** Without a preference, every language will do. */
export function isPreferredLanguage(language: string, preferredLanguages: readonly string[]): boolean {
  return preferredLanguages.length === 0 || preferredLanguages.includes(language);
}

/** Lower is better; the languages that aren't listed share the last place. */
export function languagePosition(language: string, preferredLanguages: readonly string[]): number {
  const position = preferredLanguages.indexOf(language);
  return position < 0 ? preferredLanguages.length : position;
}
