import { searchForm } from '@/core/base';

export type HighlightSegment = { text: string; mark: boolean };

/** Cuts a title into marked and plain runs. A word matches whatever the case, accents and punctuation. */
export function highlight(text: string, query: string): HighlightSegment[] {
  const characters = [...text];
  const pieces = characters.map(searchForm);
  const folded = pieces.join('');
  /** For each position of `folded`, the character it comes from. */
  const origins = pieces.flatMap((piece, at) => new Array<number>(piece.length).fill(at));

  const marked = new Set<number>();
  for (const word of searchForm(query).split(' ').filter(Boolean)) {
    for (let at = folded.indexOf(word); at >= 0; at = folded.indexOf(word, at + word.length)) {
      for (const origin of origins.slice(at, at + word.length)) marked.add(origin);
    }
  }

  const segments: HighlightSegment[] = [];
  characters.forEach((character, at) => {
    const mark = marked.has(at);
    const last = segments.at(-1);
    if (last?.mark === mark) last.text += character;
    else segments.push({ text: character, mark });
  });
  return segments;
}
