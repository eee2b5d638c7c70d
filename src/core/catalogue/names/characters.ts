const COMBINING_MARKS = /[\u0300-\u036f]/g;
const NON_ASCII = /[\u0080-\uffff]/;
const UNTIDY_SPACE = /\s{2,}|[^\S ]/g;

export function upperWithoutAccents(text: string): string {
  return (NON_ASCII.test(text) ? text.normalize('NFD').replace(COMBINING_MARKS, '') : text).toUpperCase();
}

export function tidySpaces(text: string): string {
  return text.replace(UNTIDY_SPACE, ' ').trim();
}
