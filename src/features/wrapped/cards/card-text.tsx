/*
 * Holds the centred text styles that the story cards share, from small captions to the large
 * headline. Each component puts `centred` first in its style array and its own style after it, so
 * a colour in the second replaces the white of the first. Only `Big` computes its size, through
 * `headlineSize`; the others have fixed sizes.
 */
import { StyleSheet } from 'react-native';
import { displayBold, fonts, space, stage, Text, tabular } from '@/ui';
import { headlineSize } from './headline-size';

type Words = { children: string };

/**
 * The last two hex digits are the opacity: D1 is 209 of 255, about 82%, and A3 below is about 64%.
 */
export const SOFT_WHITE = '#FFFFFFD1';
export const FAINT_WHITE = '#FFFFFFA3';

export function Eyebrow({ children }: Words) {
  return <Text style={[styles.centred, styles.eyebrow]}>{children}</Text>;
}

export function Kicker({ children }: Words) {
  return <Text style={[styles.centred, styles.kicker]}>{children}</Text>;
}

/** `size` is a share of `width`. */
export function Big({ children, width, size = 0.2 }: Words & { width: number; size?: number }) {
  // "2026" in a column of 312 with a share of 0.34 gets a size of 106, then a line height of 111
  // and about 12.7 of padding above and below. The size already follows the column, hence no font
  // scaling on top.
  const fontSize = headlineSize(children, width, size);
  const lineHeight = Math.round(fontSize * 1.05);
  return (
    <Text
      role="heading"
      numberOfLines={2}
      adjustsFontSizeToFit
      allowFontScaling={false}
      // The padding is room for the accents and descenders that so tight a line would cut.
      style={[styles.centred, styles.big, { fontSize, lineHeight, paddingVertical: fontSize * 0.12 }]}
    >
      {children}
    </Text>
  );
}

export function Figure({ children }: Words) {
  return <Text style={[styles.centred, styles.figure, tabular]}>{children}</Text>;
}

export function Lead({ children, isQuote = false }: Words & { isQuote?: boolean }) {
  return <Text style={[styles.centred, styles.lead, isQuote && styles.quote]}>{children}</Text>;
}

export function Note({ children }: Words) {
  return <Text style={[styles.centred, styles.note]}>{children}</Text>;
}

const styles = StyleSheet.create({
  centred: { alignSelf: 'stretch', textAlign: 'center', color: stage.white },
  eyebrow: {
    fontSize: 13,
    lineHeight: 18,
    fontWeight: '700',
    letterSpacing: 2,
    textTransform: 'uppercase',
    color: SOFT_WHITE,
  },
  kicker: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: FAINT_WHITE },
  big: { ...displayBold, letterSpacing: -1 },
  figure: { fontSize: 42, lineHeight: 50, fontWeight: '800', letterSpacing: -1 },
  lead: { fontSize: 18, lineHeight: 26, color: SOFT_WHITE },
  quote: { fontFamily: fonts.display, fontStyle: 'italic' },
  note: { marginTop: space.s3, fontSize: 14, lineHeight: 20, color: FAINT_WHITE },
});
