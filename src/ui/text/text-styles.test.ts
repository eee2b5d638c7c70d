/*
 * Checks the step from design tokens to React Native styles, and the sums that reserve room for
 * text.
 */
import { expect, test } from 'vitest';
import { cappedSize, stackHeight, typeScale } from '@/ui/tokens/type';
import { fitWords } from './fit-words';
import { cardText, textStyle } from './text-styles';

// The strict comparison also fails on keys set to undefined. Weight 650 comes out as 700.
test('a role gives only what it sets, in a weight the phone can draw', () => {
  expect(textStyle(typeScale.sectionTitle)).toStrictEqual({
    fontSize: 19,
    fontWeight: '700',
    letterSpacing: -0.19,
  });
  expect(textStyle(typeScale.mono).fontFamily).toBe('monospace');
  expect(() => textStyle({ ...typeScale.body, weight: '300' })).toThrow('Unknown weight 300');
});

test('figures on cards are serif and tabular, titles neither', () => {
  expect(cardText('figure', true)).toMatchObject({
    fontSize: 20,
    fontFamily: 'serif',
    fontVariant: ['tabular-nums'],
  });
  expect(cardText('title', false)).toStrictEqual({ fontSize: 15, lineHeight: 20, fontWeight: '600' });
});

// A scale of 1.3 is held at 1.15, while 0.9 passes unchanged.
test('room for text grows with the system font up to the cap, in whole lines', () => {
  expect([cappedSize(15, 1.3), cappedSize(15, 0.9)]).toEqual([17.25, 13.5]);
  expect(
    stackHeight(
      [
        { lineHeight: 20, lines: 2 },
        { lineHeight: 16, lines: 1 },
      ],
      1.3,
    ),
  ).toBe(65);
});

// Fifteen letters of 0.6 need 9 font sizes, and 242 / 9 rounds down to 26. The six of "envies"
// would allow 67, so 30 stands.
test('a long word makes its text smaller, where it would have been broken', () => {
  const room = { size: 30, room: 242 };
  expect(['Téléchargements', 'Mes envies'].map((title) => fitWords(title, room))).toEqual([26, 30]);
});
