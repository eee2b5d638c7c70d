/*
 * Checks how a film's versions are worded, as rows and as badges. The cases override only the
 * facts they test on a base row with unnamed audio, no quality and a reachable source.
 */
import { expect, test } from 'vitest';
import { UNNAMED_AUDIO, type VersionRow } from '@/core/vod';
import { versionBadges, versionLines } from './film-copy';

const version = (facts: Partial<VersionRow>): VersionRow => ({
  variantId: 'main:1',
  audio: UNNAMED_AUDIO,
  tracks: null,
  quality: null,
  sourceName: 'Salon',
  stable: true,
  recommended: false,
  ...facts,
});

test.each([
  [version({ audio: 'VF', quality: 'HD' }), true, { title: 'VF', badge: 'HD', detail: 'Salon' }],
  [version({ quality: 'HD' }), false, { title: 'Qualité HD', badge: null, detail: null }],
  [version({ stable: false }), true, { title: 'Version', badge: null, detail: 'Source inaccessible' }],
])('a version is named by what is known of it (%#)', (row, hasSeveralSources, lines) => {
  expect(versionLines(row, hasSeveralSources)).toEqual(lines);
});

// The second call yields nothing: the first row's audio is unnamed, and the 'VF' below it is not
// looked at.
test('the audio badge comes from the best version, the quality from the best that has one', () => {
  expect(versionBadges([version({ audio: 'VF' }), version({ quality: '4K' })])).toEqual(['VF', '4K']);
  expect(versionBadges([version({}), version({ audio: 'VF' })])).toEqual([]);
});
