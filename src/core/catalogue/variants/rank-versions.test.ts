import { expect, test } from 'vitest';
import { DEFAULT_PREFERENCES } from '@/core/base';
import { rankVersions } from './rank-versions';

const UNTRIED = { audioVersion: null, quality: null, attempts: 0, successes: 0, sourcePriority: 0 };

test('a version that plays comes first, then the preferred audio, then the rest', () => {
  const ranked = rankVersions(
    [
      { ...UNTRIED, id: 'broken', audioVersion: 'VFF', quality: '4K', attempts: 2 },
      { ...UNTRIED, id: 'plain-b' },
      { ...UNTRIED, id: 'plain-a' },
      { ...UNTRIED, id: 'failed-once', attempts: 1 },
      { ...UNTRIED, id: 'subtitled', audioVersion: 'VOSTFR', quality: 'FHD', sourcePriority: 1 },
      { ...UNTRIED, id: 'dubbed', audioVersion: 'VF', quality: 'HD', attempts: 8, successes: 6 },
    ],
    DEFAULT_PREFERENCES.audioVersionOrder,
  );
  expect(ranked.map(({ version, score, stable }) => [version.id, score, stable])).toEqual([
    ['dubbed', 105_095, true],
    ['subtitled', 102_079, true],
    ['plain-a', 100_050, true],
    ['plain-b', 100_050, true],
    ['failed-once', 100_000, true],
    ['broken', 6040, false],
  ]);
});
