/**
 * Replaces HTML character references in a text with the characters they stand for, from the names
 * in this table or from a decimal or hexadecimal code.
 */
const NAMED_ENTITIES = new Map(
  Object.entries({
    amp: '&',
    lt: '<',
    gt: '>',
    quot: '"',
    apos: "'",
    nbsp: '\u00a0',
    eacute: 'é',
    egrave: 'è',
    ecirc: 'ê',
    euml: 'ë',
    Eacute: 'É',
    agrave: 'à',
    acirc: 'â',
    ccedil: 'ç',
    icirc: 'î',
    iuml: 'ï',
    ocirc: 'ô',
    ucirc: 'û',
    ugrave: 'ù',
    laquo: '«',
    raquo: '»',
    hellip: '…',
    rsquo: '’',
    lsquo: '‘',
    ndash: '–',
    mdash: '—',
  }),
);

const REFERENCE = /&(?:#x([0-9a-f]+)|#(\d+)|([a-z]+));/gi;
const MAX_CODE_POINT = 0x10ffff;

/** A reference that means nothing stays as written. */
export function decodeEntities(text: string): string {
  return text.includes('&') ? text.replace(REFERENCE, decodeReference) : text;
}

function decodeReference(reference: string, hex?: string, decimal?: string, name?: string): string {
  // The pattern ignores case but the table doesn't: "&Eacute;" gives "É", while "&AMP;" stays as
  // written.
  if (name) return NAMED_ENTITIES.get(name) ?? reference;
  const codePoint = hex ? Number.parseInt(hex, 16) : Number(decimal);
  // `String.fromCodePoint` throws above the maximum, so "&#x110000;" must be turned away here, as
  // "&#0;" is.
  return codePoint >= 1 && codePoint <= MAX_CODE_POINT ? String.fromCodePoint(codePoint) : reference;
}
