/**
 * Defines the app's text sizes and how far the system's font setting may enlarge them. General
 * text takes a token by role, which `textStyle` turns into a style; cards have a table of their
 * own, in a regular and a compact version. Code that reserves room for text must use the same cap
 * as the text itself, which is why `stackHeight` goes through `cappedSize`.
 */
export type TypeToken = {
  size: number;
  /**
   * Has to be a key of `DRAWN_WEIGHTS`, or `textStyle` throws.
   */
  weight: string;
  letterSpacing?: number;
  lineHeight?: number;
  family: 'body' | 'mono';
};

export type TypeRole = 'sectionTitle' | 'body' | 'ui' | 'meta' | 'smallMeta' | 'mono';

export const typeScale: Readonly<Record<TypeRole, TypeToken>> = {
  sectionTitle: { size: 19, weight: '650', letterSpacing: -0.19, family: 'body' },
  body: { size: 15, weight: '400', lineHeight: 22, family: 'body' },
  ui: { size: 14.5, weight: '600', family: 'body' },
  meta: { size: 13, weight: '400', family: 'body' },
  smallMeta: { size: 12.5, weight: '400', family: 'body' },
  mono: { size: 12, weight: '400', family: 'mono' },
};

export type CardTextRole = 'eyebrow' | 'title' | 'body' | 'meta' | 'time' | 'figure';
/**
 * These weights go into the style as they are: `cardText` doesn't pass them through
 * `DRAWN_WEIGHTS`.
 */
export type CardType = { fontSize: number; lineHeight: number; fontWeight: '400' | '600' };

const REGULAR_CARD_TYPE: Record<CardTextRole, CardType> = {
  eyebrow: { fontSize: 12.5, lineHeight: 16, fontWeight: '600' },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
  body: { fontSize: 13, lineHeight: 18, fontWeight: '400' },
  meta: { fontSize: 12.5, lineHeight: 16, fontWeight: '400' },
  time: { fontSize: 11.5, lineHeight: 14, fontWeight: '400' },
  figure: { fontSize: 26, lineHeight: 30, fontWeight: '400' },
};

const COMPACT_CARD_TYPE: Record<CardTextRole, CardType> = {
  eyebrow: { fontSize: 12, lineHeight: 16, fontWeight: '600' },
  title: { fontSize: 14, lineHeight: 18, fontWeight: '600' },
  body: { fontSize: 12.5, lineHeight: 16, fontWeight: '400' },
  meta: { fontSize: 12, lineHeight: 16, fontWeight: '400' },
  time: { fontSize: 11, lineHeight: 14, fontWeight: '400' },
  figure: { fontSize: 20, lineHeight: 24, fontWeight: '400' },
};

export function cardType(role: CardTextRole, compact: boolean): CardType {
  return (compact ? COMPACT_CARD_TYPE : REGULAR_CARD_TYPE)[role];
}

/** The most the system's font-size setting may enlarge the app's text. */
export const MAX_FONT_SCALE = 1.15;

/**
 * The cap works upwards only. A setting below 1 still shrinks the size.
 */
export function cappedSize(size: number, fontScale: number): number {
  return size * Math.min(fontScale, MAX_FONT_SCALE);
}

export type TextBlock = { lineHeight: number; lines: number };

/**
 * Each line is rounded up before it is multiplied, so that fractions can't add up to a box that is
 * too low. At a setting of 1.3, two lines of 20 take 2 × 23 and one of 16 takes 19 for 18.4: 65 in
 * all. No blocks give 0.
 */
export function stackHeight(blocks: readonly TextBlock[], fontScale: number): number {
  return blocks.reduce(
    (sum, { lineHeight, lines }) => sum + Math.ceil(cappedSize(lineHeight, fontScale)) * lines,
    0,
  );
}
