import { SUPERSCRIPTS } from '@/core/catalogue/tables/superscripts';

const SUPERSCRIPT_RUN = new RegExp(`[${[...SUPERSCRIPTS.keys()].join('')}]+`, 'g');

/** Writes each run of superscripts as a plain word of its own: "TF1ᴴᴰ" becomes "TF1 HD". */
export function unsuperscript(text: string): string {
  return text.replace(SUPERSCRIPT_RUN, toPlainWord);
}

function toPlainWord(run: string, start: number, text: string): string {
  const end = start + run.length;
  let word = start > 0 && text[start - 1] !== ' ' ? ' ' : '';
  for (const character of run) word += SUPERSCRIPTS.get(character);
  return end < text.length && text[end] !== ' ' ? `${word} ` : word;
}
