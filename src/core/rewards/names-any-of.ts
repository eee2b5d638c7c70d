import { fold } from '@/core/base';

/** A test of whether a text holds one of these folded words or phrases, whole. */
export function namesAnyOf(words: readonly string[]): (text: string) => boolean {
  return (text) => {
    const padded = ` ${fold(text)} `;
    return words.some((word) => padded.includes(` ${word} `));
  };
}
