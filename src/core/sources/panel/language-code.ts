const CODE_BY_TAG = new Map(
  Object.entries({
    fr: ['fra', 'fre'],
    en: ['eng'],
    es: ['spa'],
    de: ['deu', 'ger'],
    it: ['ita'],
    pt: ['por'],
    nl: ['nld', 'dut'],
    ar: ['ara'],
    ja: ['jpn'],
    ko: ['kor'],
    zh: ['zho', 'chi', 'yue'],
    ru: ['rus'],
    pl: ['pol'],
    tr: ['tur'],
    uk: ['ukr'],
    hi: ['hin'],
    th: ['tha'],
  }).flatMap(([code, tags]) => tags.map((tag) => [tag, code] as const)),
);

/** The library's two-letter code for a language tag of a media file or a panel. */
export function languageCodeOf(tag: string): string | null {
  const [language = ''] = tag.trim().toLowerCase().split(/[-_]/);
  return CODE_BY_TAG.get(language) ?? (/^[a-z]{2}$/.test(language) ? language : null);
}
