import { clamp, sumBy } from '@/core/base';

const MIN_SIZE = 44;
const MAX_SIZE = 112;
const MIN_SHRUNK_SIZE = 20;

/** Rough widths of the bold display face, in font sizes. */
const LETTER_WIDTHS: [RegExp, number][] = [
  [/[mwMW]/, 0.96],
  [/[A-Z]/, 0.72],
  [/[ ijlftI’'.,:-]/, 0.36],
];
const USUAL_LETTER_WIDTH = 0.6;

/** A share of the column's width, or less when the text wouldn't fit on two lines. */
export function headlineSize(text: string, width: number, share: number): number {
  const wanted = Math.round(clamp(width * share, MIN_SIZE, MAX_SIZE));
  return clamp(Math.floor(width / longerLineWidth(text)), MIN_SHRUNK_SIZE, wanted);
}

/** With the text broken at its best place. */
function longerLineWidth(text: string): number {
  const words = text.split(' ');
  const widths = words.map((_, at) => Math.max(lineWidth(words.slice(0, at)), lineWidth(words.slice(at))));
  return Math.min(...widths);
}

function lineWidth(words: readonly string[]): number {
  return sumBy(
    [...words.join(' ')],
    (letter) => LETTER_WIDTHS.find(([letters]) => letters.test(letter))?.[1] ?? USUAL_LETTER_WIDTH,
  );
}
