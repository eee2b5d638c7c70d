/*
 * Pins the points that each property of a variant is worth, then the order that those points give.
 * Each scoring case changes a few fields of one ordinary variant or of its context and checks just
 * the terms it names.
 */
import { expect, test } from 'vitest';
import { DEFAULT_PREFERENCES } from '@/core/base';
import { type RankableVariant, type RankingContext, rankVariants, scoreVariant } from './rank-variants';

const CONTEXT: RankingContext = {
  preferredLanguages: ['fr'],
  audioOrder: DEFAULT_PREFERENCES.audioVersionOrder,
  capabilities: { hevc: true, maxQuality: '4K' },
};
const VARIANT: RankableVariant = {
  id: 'a',
  language: 'fr',
  languageConfidence: 0.9,
  audioVersion: 'VFF',
  quality: 'FHD',
  codec: 'H264',
  sourcePriority: 0,
  backup: false,
  reliability: 0.9,
  startupMs: 1500,
};

// The unchanged variant gets 30 × 0.95 = 28.5 for its language and loses 1500 / 500 = 3 for its
// start, which makes 77.5 in all. An unknown quality is judged as HD against the device, so on an
// SD screen its 6 points fall to 0.
test.each<[Partial<RankableVariant>, Partial<RankingContext>, object]>([
  [
    {},
    {},
    {
      language: 28.5,
      audio: 10,
      quality: 12,
      reliability: 18,
      source: 10,
      codec: 2,
      latency: -3,
      total: 77.5,
    },
  ],
  [{ backup: true, sourcePriority: 2 }, {}, { source: 6, backup: -5, total: 68.5 }],
  [
    { quality: '4K', codec: 'HEVC' },
    { capabilities: { hevc: false, maxQuality: 'FHD' } },
    { quality: 10, codec: -25 },
  ],
  [
    { quality: null, codec: 'HEVC' },
    { capabilities: { hevc: 'unknown', maxQuality: 'SD' } },
    { quality: 0, codec: -8 },
  ],
  [{ reliability: null, startupMs: null, audioVersion: null }, {}, { reliability: 10, latency: 0, audio: 0 }],
  [{ startupMs: 60_000, sourcePriority: 9, codec: 'MPEG2' }, {}, { latency: -10, source: 0, codec: -10 }],
  [{ languageConfidence: 1 }, { preferredLanguages: ['en', 'fr'] }, { language: 22 }],
  [{ reliability: 1 / 3 }, { preferredLanguages: [] }, { language: 0, total: 37.67 }],
])('scores %j with %j', (variant, context, expected) => {
  expect(scoreVariant({ ...VARIANT, ...variant }, { ...CONTEXT, ...context })).toMatchObject(expected);
});

test('orders by total and then by id, behind the variant the user chose', () => {
  // The backup loses 5 points, while the other two tie at 77.5 and are split by id. Given in the
  // reverse order, the list shows that sorting does the work.
  const variants = [{ ...VARIANT, id: 'backup', backup: true }, { ...VARIANT, id: 'z' }, VARIANT];
  const order = (chosenId?: string) =>
    rankVariants(variants, CONTEXT, chosenId).map(({ variant }) => variant.id);
  expect(order()).toEqual(['a', 'z', 'backup']);
  expect(order('backup')).toEqual(['backup', 'a', 'z']);
});
