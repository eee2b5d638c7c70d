/*
 * Checks what parseMatchDetail refuses, trims, cuts and drops. Each case changes a few fields of
 * the smallest valid answer, and a last test spoils a full answer field by field.
 */
import { detailOf, Schedule } from '@test/stand-ins/scores';
import { spoiltCopies } from '@test/support/spoil-json';
import { expect, test } from 'vitest';
import { parseMatchDetail } from './parse-match-detail';

/**
 * The spaces around "live" and "Lens" are deliberate: both must be trimmed before they are
 * checked.
 */
const LEAST = { generatedAt: 5, phase: ' live ', home: { name: ' Lens ' }, away: { name: 'Lille' } };
/**
 * The number 10 is not a text, so the jersey becomes null, and 'true' is not the boolean, so `off`
 * is false. The nameless second starter is dropped.
 */
const ONE_STARTER = { starters: [{ name: 'Novak', jersey: 10, off: 'true', on: true }, {}] };

test.each([{ phase: 'Live' }, { generatedAt: '5' }, { away: { name: ' ' } }])(
  'an answer with %j is rejected',
  (fields) => {
    expect(parseMatchDetail({ ...LEAST, ...fields }, 'm')).toBeNull();
  },
);

test.each([
  [
    'its own id',
    { id: 'other', attendance: 0 },
    { id: 'm', phase: 'live', attendance: null, home: { shortName: 'Lens' } },
  ],
  [
    'long texts',
    { home: { name: 'x'.repeat(90), color: '#AABBCCDD', logo: `https://${'a'.repeat(400)}` } },
    { home: { name: 'x'.repeat(80), color: '#aabbcc', logo: `https://${'a'.repeat(292)}` } },
  ],
  [
    'a plain http logo',
    { home: { name: 'x', color: 'aabbcc', logo: 'http://a.example' } },
    { home: { color: null, logo: null } },
  ],
  [
    'twenty statistics, two of them unreadable',
    { stats: Array.from({ length: 20 }, (_, index) => ({ key: 'k', home: index < 2 ? '1' : 1, away: 2 })) },
    { stats: Array(12).fill({ key: 'k', label: 'k', home: 1, away: 2, homeText: null }) },
  ],
  [
    'an unknown kind of event',
    {
      events: [
        { id: '1', kind: 'goal ', side: 'home ', score: { home: 1 } },
        { id: '2', kind: 'corner' },
      ],
    },
    { events: [{ kind: 'goal', side: null, at: 0, score: null }] },
  ],
  ['one line-up only', { lineups: { home: ONE_STARTER, away: { starters: [{}] } } }, { lineups: null }],
  [
    'untidy players',
    { lineups: { home: ONE_STARTER, away: ONE_STARTER } },
    { lineups: { away: { starters: [{ name: 'Novak', jersey: null, off: false, on: true }], bench: [] } } },
  ],
])('an answer with %s', (_, fields, expected) => {
  expect(parseMatchDetail({ ...LEAST, ...fields }, 'm')).toMatchObject(expected);
});

test('whatever field is missing, null or of another type, only the essentials cost the whole detail', () => {
  const game = new Schedule().add({
    kickOff: 0,
    plays: [{ minute: 3, side: 'home', kind: 'goal', points: 1, player: 'Novak' }],
  });
  const { generatedAt, phase, home, away, ...rest } = detailOf(game, game.end);
  for (const spoilt of spoiltCopies(rest)) {
    // The essentials come after the spread, so a spoilt copy can't replace them and the score must
    // survive.
    expect(parseMatchDetail({ ...Object(spoilt), generatedAt, phase, home, away }, 'm')?.home.score).toBe(1);
  }
  // Spoilt essentials may give null or a detail: all that matters here is that nothing throws.
  for (const spoilt of spoiltCopies({ generatedAt, phase, home, away })) {
    expect(() => parseMatchDetail(spoilt, 'm')).not.toThrow();
  }
});
