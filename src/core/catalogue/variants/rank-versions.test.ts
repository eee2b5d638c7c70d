/*
 * Checks the order of the versions of one work, from whether they play down to the tie on their
 * ids. The cases start from an untried version with nothing known about it, then add tags,
 * attempts or heard languages. One also pins the exact scores, so a change of weights shows up
 * even when the order stays.
 */
import { expect, test } from 'vitest';
import { DEFAULT_PREFERENCES } from '@/core/base';
import { rankVersions } from './rank-versions';

const UNTRIED = {
  language: 'und',
  languageConfidence: 0.9,
  audioLanguages: null,
  audioVersion: null,
  quality: null,
  attempts: 0,
  successes: 0,
  sourcePriority: 0,
};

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
  // The dubbed version gets 100,000 for playing, 5000 for its audio, 75 for 6 successes out of 8
  // and 20 for HD. The broken one has the best audio and quality, but two failures without a
  // success cost it the 100,000.
  expect(ranked.map(({ version, score, stable }) => [version.id, score, stable])).toEqual([
    ['dubbed', 105_095, true],
    ['subtitled', 102_079, true],
    ['plain-a', 100_050, true],
    ['plain-b', 100_050, true],
    ['failed-once', 100_000, true],
    ['broken', 6040, false],
  ]);
});

test.each([
  [DEFAULT_PREFERENCES.audioVersionOrder, ['VFF', 'VF', 'VFQ', 'MULTI', 'fr', 'VOSTFR', 'VO', 'en']],
  [['VOSTFR', 'MULTI', 'VF'] as const, ['VOSTFR', 'MULTI', 'fr', 'VF', 'VFF', 'VFQ', 'en', 'VO']],
])('in the order %j, a French version without a tag stands right after “MULTI”', (audioOrder, expected) => {
  const tagged = (['MULTI', 'VF', 'VFF', 'VFQ', 'VO', 'VOSTFR'] as const).map((audioVersion) => ({
    ...UNTRIED,
    // Subtitles make an entry French too.
    language: audioVersion === 'VO' ? 'en' : 'fr',
    id: audioVersion,
    audioVersion,
  }));
  // The French one is scored as if tagged MULTI, and the tie between them goes to the one that
  // says so.
  const untagged = ['en', 'fr'].map((language) => ({ ...UNTRIED, language, id: language }));
  const ranked = rankVersions([...untagged, ...tagged], audioOrder);
  expect(ranked.map(({ version }) => version.id)).toEqual(expected);
});

test('a version heard in English comes after the French ones, whatever its name says', () => {
  // The 4K quality gives these 40 points more than the unknown version, so only the 500 taken from
  // a foreign one puts it behind.
  const heard = { ...UNTRIED, language: 'en', quality: '4K' } as const;
  const ranked = rankVersions(
    [
      { ...heard, id: 'VF', audioVersion: 'VF' },
      { ...heard, id: 'MULTI', audioVersion: 'MULTI' },
      { ...heard, id: 'with French', audioVersion: 'MULTI', audioLanguages: ['en', 'fr'] },
      { ...heard, id: 'hint', audioVersion: 'MULTI', languageConfidence: 0.2 },
      { ...UNTRIED, id: 'unknown' },
      { ...UNTRIED, id: 'fr', language: 'fr' },
    ],
    DEFAULT_PREFERENCES.audioVersionOrder,
  );
  // The hint is too unsure to count as foreign, and a French track clears the next one. Both
  // therefore keep their MULTI points and their 4K, which puts them before the plain French
  // version.
  expect(ranked.map(({ version }) => version.id)).toEqual([
    'hint',
    'with French',
    'fr',
    'unknown',
    'MULTI',
    'VF',
  ]);
});
