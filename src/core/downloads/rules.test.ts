/*
 * Pins the rules behind downloads with tables of worked cases: stored settings, quota and space,
 * retries, choice of variant, next episodes, file names and the French texts. The rules take plain
 * values, sizes in bytes and times in milliseconds, so nothing here needs a store, a clock or a
 * network. Many rows sit right on a boundary, where a changed comparison or rounding turns into a
 * failed row.
 */
import { variantAt } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/base';
import { artworkFileName, downloadFileName } from './file-names';
import { nextEpisodesToDownload } from './next-episodes';
import { DOWNLOAD_SETTINGS_DEFAULT, GB, readDownloadSettings } from './policy';
import { afterTransfer } from './queue-rules';
import { admitOneMore, effectiveQuota } from './space';
import { expiryLine, formatBytes, progressLine, summaryLine } from './texts';
import { pickDownloadVariant } from './variant-choice';

/** "_" stands for the narrow no-break space. */
const narrow = (text: string) => text.replaceAll('_', '\u202f');

// Fields are judged one by one, so a bad one falls back to its default without spoiling its
// neighbours. 500 MB and 10 days are refused, a fractional size is rounded to whole bytes, and
// null is a valid value for both fields' owner to keep in afterDays.
test.each([
  ['text', {}],
  [{ wifiOnly: false, explained: 'yes', other: 1 }, { wifiOnly: false }],
  [{ quotaBytes: 500_000_000, afterDays: 10 }, {}],
  [
    { quotaBytes: 2_500_000_000.4, afterDays: null },
    { quotaBytes: 2.5 * GB, afterDays: null },
  ],
])('the stored settings %j keep their good fields', (stored, kept) => {
  expect(readDownloadSettings(stored)).toEqual({ ...DOWNLOAD_SETTINGS_DEFAULT, ...kept });
});

// A fifth of free plus used bytes, capped: 100 GB would give 20 GB and is cut to 8, while 10 + 2
// gives 2.4. A negative free figure counts as 0, which leaves a fifth of 5 GB.
test.each([
  [100 * GB, 0, 8 * GB],
  [10 * GB, 2 * GB, 2.4 * GB],
  [-GB, 5 * GB, GB],
])('with %d bytes free and %d used, the automatic quota is %d', (free, used, quota) => {
  expect(effectiveQuota(DOWNLOAD_SETTINGS_DEFAULT, free, used)).toBe(quota);
});

test.each([
  [null, 2 * GB, { ok: false, reason: 'quota', missingBytes: 1_100_000_000 }],
  [8 * GB, 2.5 * GB, { ok: true }],
  [8 * GB, 2 * GB, { ok: false, reason: 'space', missingBytes: GB / 2 }],
])('with the quota %s and %d bytes free, a first title gets %j', (quotaBytes, free, admission) => {
  expect(admitOneMore([], { ...DOWNLOAD_SETTINGS_DEFAULT, quotaBytes }, free)).toEqual(admission);
});

// One byte of progress is enough to start the count of attempts again at 1. A lack of space fails
// at once, progress or not.
test.each([
  ['network', 10, { kind: 'fail', reason: 'network' }],
  ['network', 11, { kind: 'retry', attempts: 1, delayMs: 5000 }],
  ['space', 11, { kind: 'fail', reason: 'space' }],
] as const)('a sixth failure (%s) that went from byte 10 to %d gives %j', (failure, bytesDone, verdict) => {
  const result = { outcome: 'failed', failure, bytesDone, bytesTotal: null } as const;
  expect(afterTransfer({ result, why: null, previousAttempts: 5, startedAt: 10 })).toEqual(verdict);
});

// Preference only changes the order: a preferred playlist or transport stream is still passed
// over. An extension is read from the path, never from the query, and "mkv" stands in when the
// path has none.
test.each([
  [['a.m3u8', 'a.ts', 'a.mkv', 'a.MP4?t=1.x'], 'a.ts', 'a.MP4?t=1.x as mp4'],
  [['a.mp4', 'b.avi'], 'b.avi', 'b.avi as avi'],
  [['get.php?f=a.mp4'], 'none', 'get.php?f=a.mp4 as php'],
  [['film'], null, 'film as mkv'],
])('of %j, preferring %s, an engine without MKV downloads %s', (paths, preferred, expected) => {
  const choice = pickDownloadVariant(
    paths.map((path) => variantAt(path)),
    { containers: ['mp4', 'hls', 'mpegts'] },
    preferred,
  );
  // Without a choice this reads "undefined as undefined", so a null result fails the row too.
  expect(`${choice?.variant.id} as ${choice?.extension}`).toBe(expected);
});

test('a file of the phone is never downloaded', () => {
  const variant = { ...variantAt('a'), locator: 'file:///data/app.ivro/ivro.db' };
  expect(pickDownloadVariant([variant], { containers: ['mp4'] })).toBeNull();
});

test.each([
  ['the first unseen', 1, null, [], [2, 3]],
  ['the first when all are seen', 5, null, [], [1, 2]],
  ['the one asked for, passing over those held', 0, 2, ['1:2', '1:3'], [4, 5]],
  ['the first unseen when the one asked for is unknown', 4, 9, [], [5]],
])('the next episodes start at %s', (_, seenUpTo, from, held, expected) => {
  // The episodes are out of order on purpose: the expected lists are sorted, so the rule can't
  // lean on the order it is given.
  const episodes = [5, 3, 1, 4, 2].map((episode) => ({ season: 1, episode, seen: episode <= seenUpTo }));
  const next = nextEpisodesToDownload(episodes, from ? { season: 1, episode: from } : null, 2, new Set(held));
  expect(next).toEqual(expected.map((episode) => ({ season: 1, episode })));
});

// The names are written out in full, so any change in how they are derived fails here. The artwork
// name depends on the item alone, without a time.
test('file names never change', () => {
  expect(downloadFileName('abc', 1_700_000_000_000, 'mkv')).toBe('dl_1a47e90bloyw3v28.mkv');
  expect(artworkFileName('abc')).toBe('art_1a47e90b.jpg');
});

// The unit is chosen before rounding, which is why 999.6 MB reads 1000 Mo and not 1 Go.
test.each([
  [-5, '0_o'],
  [999, '999_o'],
  [1500, '2_Ko'],
  [999_600_000, '1000_Mo'],
  [1_450_000_000, '1,5_Go'],
  [2 * GB, '2_Go'],
  [99_960_000_000, '100_Go'],
  [123_400_000_000, '123_Go'],
])('%d bytes read "%s"', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(narrow(text));
});

// 29 % guards the order of the arithmetic: 0.29 * 100 is just under 29 in floating point and would
// be floored to 28.
test.each([
  [290_000_000, GB, '290_Mo sur 1_Go_·_29_%'],
  [GB, GB, '1_Go sur 1_Go_·_99_%'],
  [GB, null, '1_Go'],
])('%d bytes of %s read "%s"', (done, total, text) => {
  expect(progressLine(done, total)).toBe(narrow(text));
});

// The clock stands at 0, so the expiry time is also the time left.
test.each([
  [0, 'Suppression imminente'],
  [HOUR_MS - 1, 'Supprimé dans moins d’une heure'],
  [1.5 * HOUR_MS, 'Supprimé dans 2_h'],
  [DAY_MS + 1, 'Supprimé dans 2 jours'],
])('an expiry in %d ms reads "%s"', (at, text) => {
  expect(expiryLine({ at, reason: 'age' }, 0)).toBe(narrow(text));
});

test('several deletions take the plural throughout', () => {
  expect(summaryLine(3, 1.5 * GB)).toBe(narrow('3 téléchargements supprimés, 1,5_Go libérés.'));
});
