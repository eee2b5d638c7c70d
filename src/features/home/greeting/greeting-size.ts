import { clamp } from '@/core/base';

const SIZES = { min: 22, max: 30 };
/** What the three buttons of the head take, with their gaps. */
const ACTIONS_WIDTH = 152;
/** In font sizes: a mean letter of the display font, and an emoji with its space. */
const WIDTHS = { letter: 0.53, emoji: 1.5 };

/** The size at which a phone shows the greeting on one line beside the buttons. Long wishes still take two. */
export function greetingSize(text: string, hasEmoji: boolean, headWidth: number): number {
  const length = text.length * WIDTHS.letter + (hasEmoji ? WIDTHS.emoji : 0);
  return clamp(Math.floor((headWidth - ACTIONS_WIDTH) / length), SIZES.min, SIZES.max);
}
