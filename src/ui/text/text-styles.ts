import type { TextStyle } from 'react-native';
import { type CardTextRole, cardType, type TypeToken } from '@/ui/tokens/type';
import { fonts } from './fonts';

/** Digits of one width, so that a changing number doesn't shift. */
export const tabular: TextStyle = { fontVariant: ['tabular-nums'] };

/**
 * Titles and large figures. Of a face given by name, Android has two weights only: all below 700 look regular.
 */
export const displayBold: TextStyle = { fontFamily: fonts.display, fontWeight: '700' };

/** Lines of about one length, with no word left alone. On the phone, `textBreakStrategy` asks for the same. */
export const evenLines = { textWrap: 'balance' };

/** For a clamped title with tight lines, whose box would cut the tails of its last letters. */
export const tailRoom: TextStyle = { paddingBottom: 3, marginBottom: -3 };

const DRAWN_WEIGHTS = new Map<string, TextStyle['fontWeight']>([
  ['400', '400'],
  ['500', '500'],
  ['550', '600'],
  ['600', '600'],
  ['650', '700'],
  ['700', '700'],
]);

export function textStyle({ family, size, weight, letterSpacing, lineHeight }: TypeToken): TextStyle {
  const fontWeight = DRAWN_WEIGHTS.get(weight);
  if (!fontWeight) throw new Error(`Unknown weight ${weight}`);
  const fontFamily = fonts[family];
  return {
    fontSize: size,
    fontWeight,
    ...(fontFamily !== undefined && { fontFamily }),
    ...(letterSpacing !== undefined && { letterSpacing }),
    ...(lineHeight !== undefined && { lineHeight }),
  };
}

export function cardText(role: CardTextRole, compact: boolean): TextStyle {
  return {
    ...cardType(role, compact),
    ...(role === 'figure' && { fontFamily: fonts.display }),
    ...((role === 'figure' || role === 'time') && tabular),
  };
}
