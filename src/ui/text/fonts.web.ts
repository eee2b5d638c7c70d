import type { Fonts } from './fonts.types';

// The faces a phone means by "serif" and "monospace", where the computer has them.
export const fonts: Fonts = {
  display: '"Noto Serif", Georgia, serif',
  body: undefined,
  mono: '"Droid Sans Mono", "Noto Sans Mono", monospace',
};
