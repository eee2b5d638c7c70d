/**
 * Recognises titles such as "Telediario" or "Highlights" by searching for a programme word in
 * several languages. The groups only keep the list readable: they are joined into one pattern, and
 * which group matched is not reported.
 */
const PROGRAMME_WORDS = {
  summaries: 'res[uú]men|res[uú]menes|resumo|highlights?|zusammenfassung|sintesi|[oö]zet',
  news: 'not[ií]cias|notizie|nachrichten|news|informativo|telediario|telegiornale|journal|wiadomo[sś]ci|haberler',
  reports: 'documental|document[aá]rio|dokumentation|documentary|reportaje|reportagem',
  live: 'en directo|en vivo|ao vivo|in diretta|live|directo',
  matches: 'partido|partita|mecz|ma[cç]|previa|pre-?match|post-?match|deportes|spor',
  shows: 'magazin[ea]?|programa|programma?',
  talk: 'tertulia|debate|debatte|dibattito|entrevista|intervista|wywiad',
  weather: 'tiempo|wetter|pogoda|hava durumu',
};

/**
 * Letter lookarounds replace \b, which doesn't treat "ö" as a letter and would miss "özet". They
 * also keep "news" from matching inside "newsroom".
 */
const PROGRAMME_WORD = new RegExp(
  `(?<!\\p{L})(?:${Object.values(PROGRAMME_WORDS).join('|')})(?!\\p{L})`,
  'iu',
);

/** Whether the title says what kind of programme it is, rather than naming a work. */
export function isDescriptiveTitle(title: string): boolean {
  return PROGRAMME_WORD.test(title);
}
