/**
 * Tells a real description from the stock phrases that stand in for one. A leading label is cut
 * off, and the rest must then be entirely a known phrase or mere punctuation.
 */
const LABELS = ['sinopsis', 'synopsis', 'description', 'descripci[óo]n', 'beschreibung', 'opis', 'résumé'];

const PHRASES = [
  'informaci[óo]n (?:pendiente|no disponible)',
  'sin (?:informaci[óo]n|descripci[óo]n)',
  'no (?:information|description|details)(?: available)?',
  'keine (?:informationen|beschreibung)(?: verf[üu]gbar)?',
  'brak (?:informacji|opisu)(?: o programie)?',
  "pas d['’ ]?(?:informations?|description)s?(?: disponibles?)?",
  'aucune (?:information|description)s?(?: disponibles?)?',
  'nessuna (?:informazione|descrizione)(?: disponibile)?',
  'sem (?:informa[çc][ãa]o|descri[çc][ãa]o)(?: dispon[íi]vel)?',
  'bilgi yok',
  'n/?a',
  'tba',
  'tbc',
  'to be announced',
];

/**
 * The colon is optional, and a label alone leaves an empty text, which counts as a placeholder.
 */
const LEADING_LABEL = new RegExp(`^(?:${LABELS.join('|')})\\s*:?\\s*`, 'i');
const NOTHING_TO_SAY = new RegExp(`^(?:(?:${PHRASES.join('|')})\\s*[.…]*|[-.…\\s]*)$`, 'i');

/** Whether the text is what guides write when they have no description. */
export function isPlaceholderText(text: string): boolean {
  return NOTHING_TO_SAY.test(text.trim().replace(LEADING_LABEL, ''));
}

/**
 * Gives the trimmed text or null. A leading label is ignored for the test but stays in the result.
 */
export function usableText(text: string | null | undefined): string | null {
  return text && !isPlaceholderText(text) ? text.trim() : null;
}
