import { clamp } from '@/core/base';
import { fitWords } from '@/ui/text/fit-words';

const MIN_TITLE_SIZE = 22;
/** In font sizes: a mean letter of the display font, and an emoji with its space. */
const WIDTHS = { letter: 0.53, emoji: 1.5 };

type Fit = { title: string; hasEmoji: boolean; fullSize: number; room: number };

/** The size at which a title stays on one line between the head's buttons. A long one still takes two. */
export function titleSize({ title, hasEmoji, fullSize, room }: Fit): number {
  const length = title.length * WIDTHS.letter + (hasEmoji ? WIDTHS.emoji : 0);
  return clamp(fitWords(title, { size: Math.floor(room / length), room }), MIN_TITLE_SIZE, fullSize);
}
