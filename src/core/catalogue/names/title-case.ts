import { trimCharacters } from '@/core/base';
import { KEEP_UPPER, MINOR_WORDS, TITLE_ACRONYMS } from '@/core/catalogue/tables/name-words';

const LOWER_CASE = /[a-z]/;
const AROUND_WORD = '()[]{}«»“”"\'’.,:;!?¡¿…-–—';
const START_OF_WORD = /[\p{L}\d]/u;
const ELIDED_ARTICLE = /^[DL]['’](?=.)/i;
const ELIDED_WORD = /^(?:[CJMNST]|QU)['’]./;
const SINGLE_LETTER_WORD = /^[AÀY]$/;
const INITIAL = /^[B-Z]$/;
const BEFORE_SUBTITLE = /[:\-–—]$/;

const INITIALS = /^(?:\p{L}\.)+\p{L}$/u;
const ROMAN_NUMBER = /^X{0,3}(?:I[XV]|V?I{0,3})$/;
const WITHOUT_VOWEL = /^(?!(?:DR|JR|MR|MRS|ST|VS)$)[B-DF-HJ-NP-TV-XZ]{2,3}$/;
const ORDINAL = /^\d+(?:E|\p{L}{2,})$/u;
const DIGIT = /\d/;

/**
 * Converts a film's or series' title in capitals to mixed case; one in mixed case is trusted as it is.
 * Short words are acronyms in a channel's name, and mostly plain words here: "LE ROI LION".
 */
export function titleCase(text: string): string {
  if (LOWER_CASE.test(text)) return text;
  const words = text.split(' ');
  return words
    .map((word, position) => {
      if (position === 0 || BEFORE_SUBTITLE.test(words[position - 1] ?? '')) return caseWord(word);
      const core = coreOf(word);
      const isSmall =
        MINOR_WORDS.has(core) ||
        ELIDED_WORD.test(core) ||
        (SINGLE_LETTER_WORD.test(core) && position < words.length - 1 && !isInitial(words, position));
      return isSmall ? word.toLowerCase() : caseWord(word.replace(ELIDED_ARTICLE, lowerCase));
    })
    .join(' ');
}

/** "S W A T", unlike "IL Y A LONGTEMPS" and "7 À 8". */
function isInitial(words: readonly string[], position: number): boolean {
  return INITIAL.test(words[position - 1] ?? '') && INITIAL.test(words[position + 1] ?? '');
}

function caseWord(word: string): string {
  const [article = ''] = ELIDED_ARTICLE.exec(word) ?? [];
  return article + caseNoun(word.slice(article.length));
}

function caseNoun(word: string): string {
  if (isWrittenInCapitals(coreOf(word))) return word;
  const start = word.search(START_OF_WORD);
  return word.slice(0, start + 1) + word.slice(start + 1).toLowerCase();
}

function isWrittenInCapitals(word: string): boolean {
  if (KEEP_UPPER.has(word) || TITLE_ACRONYMS.has(word)) return true;
  if (DIGIT.test(word)) return !ORDINAL.test(word);
  return INITIALS.test(word) || ROMAN_NUMBER.test(word) || WITHOUT_VOWEL.test(word);
}

function lowerCase(text: string): string {
  return text.toLowerCase();
}

function coreOf(word: string): string {
  return trimCharacters(word, AROUND_WORD);
}
