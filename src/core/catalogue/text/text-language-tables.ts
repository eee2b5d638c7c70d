/** In order: Japanese uses Chinese characters too, so kana must come first. */
export const SCRIPTS: readonly (readonly [characters: RegExp, language: string])[] = [
  [/[\u0600-\u06ff]/, 'ar'],
  [/[\u0400-\u04ff]/, 'ru'],
  [/[\u0590-\u05ff]/, 'he'],
  [/[\u0370-\u03ff]/, 'el'],
  [/[\u3040-\u30ff]/, 'ja'],
  [/[\u4e00-\u9fff]/, 'zh'],
  [/[\uac00-\ud7af]/, 'ko'],
];

/**
 * Words are looked up in lower case after everything from an apostrophe on is cut, so an entry
 * can't hold one: "dell" is what remains of "dell’arte". A word found in several languages shares
 * its vote: "de" stands in four lists and gives each 0.25. Within one list a word must stand once,
 * because a repeat would index the language twice and raise its share.
 */
export const FUNCTION_WORDS = {
  fr: 'le la les un une des du de et est en dans pour sur avec par au aux ce cette ces ses son sa qui que pas plus ne se il elle ils nous vous leur après où très entre chez sans sous être été mais ou donc car à nos vos mes',
  en: 'the and of to in is a an for on with by at from this that his her their they she he it are was be has have who which when after about into over new between your you our will not but or must out what',
  es: 'el la los las un una unos unas de del y en es por para con que se su sus al lo como más pero sin sobre entre tras cuando muy también hasta desde durante este esta e día mi',
  de: 'der die das den dem des ein eine einer einen und ist nicht mit von zu im in auf für sich auch aus bei nach wie über zum zur wird werden sind war vom an haben',
  it: 'il lo la gli le un una uno di del della dei delle degli e è in per con su che non nel nella al alla dal dalla dall sono tra fra come più anche i dell mi',
  pt: 'o a os as um uma de do da dos das e em no na nos nas por para com que não se seu sua é ao à pelo pela mais entre sobre também numa num',
  pl: 'i w z na do nie się to jest od za po o że jak dla przez ale oraz ze co jego jej są tak przy który która które ich',
  tr: 've bir bu da de ile için çok daha olan gibi en ne ama kadar sonra her değil var yok mi hakkında',
};

/**
 * Looked up one UTF-16 unit at a time in the raw text, which is why "¿" and "¡" can be clues
 * although word cleaning removes them. Entries are in lower case except "İ", whose lower case is
 * two units and would not be found. "é" is in three lists, so each gets a third of the letter
 * weight.
 */
export const LETTERS = {
  fr: 'éèêëàâçîïôûùœ',
  es: 'ñáíóúé¿¡',
  de: 'äöüß',
  it: 'àèìòù',
  pt: 'ãõçáâêôíóúé',
  pl: 'ąęłśźżćńó',
  tr: 'ğışçöüİ',
};

/**
 * The weight counts for each match, up to two, and goes undivided to the one language that lists
 * the pattern.
 */
export type LetterPattern = readonly [pattern: RegExp, weight: number];

// `\p{L}` in each of so many patterns would take longer to compile than a few hundred texts take to read.
const LETTER = "[^ '’]";

/**
 * Matched on the text in lower case, reduced to letters, apostrophes and spaces. Each begins with plain
 * characters and only then looks back: testing for a letter at every position is many times slower.
 */
export const LETTER_PATTERNS: Record<string, readonly LetterPattern[]> = {
  fr: [
    [anywhere('eau'), 1],
    [ending('aux'), 1],
    [ending('eux'), 1],
    [anywhere(`['’](?<=(?<!${LETTER})(?:[ldjnsm]|qu).)`), 1],
    [ending('ée'), 1],
    [anywhere(`é${LETTER}{1,2}é`), 1],
    [anywhere('oi'), 0.4],
  ],
  en: [
    [starting('th'), 1],
    [ending('ing'), 1],
    [anywhere('ght'), 1],
    [starting('wh'), 1],
    [ending("['’]s"), 1],
    [ending('ly'), 0.6],
    [anywhere('ee'), 0.5],
  ],
  es: [
    [ending('ción'), 1.5],
    [starting('ll'), 1],
    [ending('dad'), 1],
    [ending('enes'), 1],
    [ending('oso'), 0.6],
    [ending('ía'), 0.5],
  ],
  de: [
    [anywhere('sch'), 1],
    [ending('ung'), 1],
    [anywhere('cht'), 1],
    [anywhere('tz'), 0.8],
    [anywhere('ei'), 0.5],
    [starting(`ge${LETTER}{3}`), 0.5],
  ],
  it: [
    [ending('zion[ei]'), 1.5],
    [anywhere('gli'), 1],
    [anywhere('cch'), 1],
    [anywhere('zz'), 1],
    [ending('ità'), 1],
    [ending(`i(?<=${LETTER}{2}[^ '’aeiouàèìòùy]i)`), 0.4],
  ],
  pt: [
    [ending('ção'), 1.5],
    [ending('ções'), 1.5],
    [anywhere('nh'), 1],
    [anywhere('lh'), 1],
    [ending('ão'), 1],
  ],
  pl: [
    [anywhere('sz'), 1],
    [anywhere('cz'), 1],
    [anywhere('rz'), 1],
    [starting('wy'), 1],
    [ending('ych'), 1],
    [ending('nia'), 0.6],
    [anywhere('ść'), 1],
    [anywhere('dz'), 0.6],
    [anywhere('cj[aię]'), 1],
    [ending('ów'), 1],
  ],
  tr: [
    [ending('l[ae]r'), 1],
    [ending('l[ae]ri'), 1],
    [ending('yor'), 1],
  ],
};

/**
 * Takes regular expression source, not plain text, so classes and lookarounds pass through. An
 * alternation handed to the helpers below needs its own group, or the added lookaround would bind
 * to its last branch only.
 */
function anywhere(letters: string): RegExp {
  // The "g" flag lets repeated tests walk through the text, but it also makes these shared objects
  // remember a position, which has to be reset before each new text.
  return new RegExp(letters, 'gu');
}

/**
 * Matches the letters first, then looks back over them for a letter in front: "the" counts, "bath"
 * doesn't. The source is repeated in the lookbehind, so it should have a fixed length to cover the
 * same stretch both times.
 */
function starting(letters: string): RegExp {
  return anywhere(`${letters}(?<!${LETTER}${letters})`);
}

/**
 * Rejects a match that another letter follows: "ing" counts in "king" but not in "single". A
 * space, an apostrophe or the end of the text all close a word.
 */
function ending(letters: string): RegExp {
  return anywhere(`${letters}(?!${LETTER})`);
}
