const COMBINING_MARKS = /[\u0300-\u036f]/g;
const NON_ASCII = /[\u0080-\uffff]/;
const UNTIDY_SPACE = /\s{2,}|[^\S ]/g;
const BARS = /[¦│┃▎❘｜]/g;
const CANADIAN_FRENCH = /(?<![A-Z\d])CA-FR(?![A-Z\d])/gi;
const CASED_PIECES = /[a-z]+|\P{ASCII}/gu;

const upperOfCharacter = new Map<string, string>();

/**
 * Avoids `toUpperCase` where it can: on the phone, that calls into Java for every text that isn't all ASCII.
 */
export function toUpper(text: string): string {
  return NON_ASCII.test(text) ? text.replace(CASED_PIECES, upperPiece) : text.toUpperCase();
}

export function upperWithoutAccents(text: string): string {
  return NON_ASCII.test(text)
    ? toUpper(text.normalize('NFD').replace(COMBINING_MARKS, ''))
    : text.toUpperCase();
}

/** Panels draw the bars around a country code in several ways, and some write Québec's as two: "┃CA-FR┃ TVA". */
export function plainMarkers(text: string): string {
  const barred = NON_ASCII.test(text) ? text.replace(BARS, '|') : text;
  // The space keeps "CA-FR-TVA" from reading as one name.
  return barred.replace(CANADIAN_FRENCH, 'QC ');
}

export function tidySpaces(text: string): string {
  return text.replace(UNTIDY_SPACE, ' ').trim();
}

function upperPiece(piece: string): string {
  if (!NON_ASCII.test(piece)) return piece.toUpperCase();
  let upper = upperOfCharacter.get(piece);
  if (upper === undefined) {
    upper = piece.toUpperCase();
    upperOfCharacter.set(piece, upper);
  }
  return upper;
}
