/*
 * Checks the backup format without a device: the sealed bytes, the header limits, the strength of
 * passphrases and the parsing of the payload. Headers are altered in place at fixed offsets, and
 * payloads start from a minimal valid one whose fields each case overrides. Unusable required
 * parts must fail with a code, while unusable optional parts must be dropped without losing the
 * rest.
 */
import { nodeScrypt, QUICK_KDF } from '@test/support/node-scrypt';
import { expect, test, vi } from 'vitest';
import { DAY_MS } from '@/core/base';
import { NEWS_ALERTS_OFF } from '@/core/cloud';
import { toUtf8 } from '@/core/sync/crypto/bytes';
import { backupFileName, openBackup, sealBackup } from './backup-file';
import { parsePayload } from './parse-payload';
import { assessPassphrase } from './passphrase';
import { summarize, summaryLines } from './summary';

/**
 * With an empty plaintext the file is only the header and the tag, which makes its length exact.
 */
const seal = () => sealBackup(new Uint8Array(), 'été 2026', { scrypt: nodeScrypt, kdf: QUICK_KDF });
const SOURCE = {
  name: 'TV',
  type: 'm3u-url',
  displayLocation: 'tv',
  createdAt: 1,
  secret: { origin: { kind: 'm3u-url', url: 'u' } },
};

/**
 * The given fields are spread last, so a case can replace a list, the kind or the version.
 */
function parse(fields: object) {
  const lists = {
    sources: [SOURCE],
    favorites: [],
    history: [],
    progress: [],
    watchlist: [],
    seen: [],
    overrides: [],
  };
  return parsePayload(
    toUtf8(JSON.stringify({ kind: 'ivro-setup', version: 1, createdAt: 1, ...lists, ...fields })),
  );
}

test('no two files are alike, and a passphrase opens them however its accents are encoded', async () => {
  const file = await seal();
  // The length is 5 bytes of magic, 5 of parameters, 16 of salt, 12 of nonce and 16 of tag, so 54.
  // The last three parameter bytes are logN 12, r 1 and p 1.
  expect([file.length, ...file.subarray(0, 10)]).toEqual([54, ...toUtf8('IVRO1'), 1, 1, 12, 1, 1]);
  expect(await seal()).not.toEqual(file);
  // The accents are decomposed here, so the bytes typed differ from those that sealed the file.
  expect(await openBackup(file, 'été 2026'.normalize('NFD'), { scrypt: nodeScrypt })).toHaveLength(0);
  // Months count from zero, so 2 is March. Five past midnight local time shows that the name uses
  // the local day.
  expect(backupFileName(new Date(2026, 2, 9, 0, 5).getTime())).toBe('Ivro-2026-03-09.ivro');
});

// For 256 MiB, logN 18 and r 8 make 2^21 blocks of 128 bytes, twice the limit. The r of 2 is
// within the limits, but it derives another key and so fails only at decryption.
test.each([
  ['another magic', 0, [88], 'format'],
  ['a newer version', 5, [2, 9], 'version'],
  ['version 0', 5, [0], 'format'],
  ['another algorithm', 6, [2], 'format'],
  ['logN 11', 7, [11], 'format'],
  ['256 MiB of work', 7, [18, 8], 'format'],
  ['r 17', 8, [17], 'format'],
  ['p 0', 9, [0], 'format'],
  ['p 5', 9, [5], 'format'],
  ['another r', 8, [2], 'decrypt'],
])('a header with %s is refused', async (_, offset, bytes, code) => {
  const file = await seal();
  file.set(bytes, offset);
  const scrypt = vi.fn(nodeScrypt);
  await expect(openBackup(file, 'été 2026', { scrypt })).rejects.toMatchObject({ code });
  // A refused header must cost no derivation, since its parameters decide how much memory one
  // takes.
  expect(scrypt).toHaveBeenCalledTimes(code === 'decrypt' ? 1 : 0);
});

// Length counts characters, not UTF-16 units: the four emoji and three letters are 7 characters in
// 11 units, hence too short.
test.each([
  ['😀😀😀😀abc', 'too-short'],
  ['abcdefgh', 'weak'],
  ['abc_EFGH', 'weak'],
  ['abcœEFGH', 'fair'],
  ['abcdefghijkl', 'fair'],
  ['abcdefghiÉ 1', 'strong'],
  ['abcdefghijklmnop', 'strong'],
])('the passphrase "%s" is %s', (text, strength) => {
  expect(assessPassphrase(text).strength).toBe(strength);
});

// The first case has both a foreign kind and a newer version, and shows that the kind is judged
// first.
test.each([
  [{ kind: 'other', version: 2 }, 'payload'],
  [{ version: 2 }, 'version'],
  [{ seen: null }, 'payload'],
  [{ skippedFileSources: '1' }, 'payload'],
  [{ sources: [{ ...SOURCE, secret: { origin: { kind: 'xtream', baseUrl: 'u' } } }] }, 'payload'],
  [{ watchlist: [{ type: 'movie' }] }, 'payload'],
  [{ watchlist: [{ type: 'series-episode', key: 'sr:x', episode: 1 }] }, 'payload'],
  [{ overrides: [{ channel: 7, variant: { source: 0, entryKey: 'k' } }] }, 'payload'],
  [{ interests: [{ kind: 'team', label: 7 }] }, 'payload'],
  [{ adultPin: 1234 }, 'payload'],
])('a payload with %j fails as "%s"', (fields, code) => {
  expect(() => parse(fields)).toThrow(expect.objectContaining({ code }));
});

test('a payload is read without the optional parts that are unusable', () => {
  const ref = { type: 'movie', id: 'x' };
  const payload = parse({
    history: [{ ref: { ...ref, key: 7 }, variant: { source: 1, entryKey: 'k' }, watchedAt: 2 }],
    overrides: [{ channel: 7, variant: null }],
    interests: [{ kind: 'person', names: ['x'] }],
    preferences: [],
    adultPin: '{"v":1,"timeoutMin":5}',
    picks: { playerId: 'A'.repeat(32) },
  });
  // The only source has index 0, so the variant of source 1 becomes null while its history entry
  // stays.
  expect(payload).toMatchObject({
    sources: [{ enabled: true, epgDisplayUrl: null, secret: { streamCredentials: null, epgUrl: null } }],
    history: [{ ref, variant: null }],
    overrides: [],
    interests: [],
    adultPin: null,
  });
  expect(summaryLines(summarize(payload))).toEqual(['1 source, 0 favori, 1 élément d’historique']);
});

test('totals, days, badges and settings that no phone can hold are left out', () => {
  // This total is valid, and each copy below breaks one field. No month has 32 days of viewing.
  const total = { month: '2026-01', dimension: 'total', key: 'all', label: null, watchedMs: 5, plays: 1 };
  const { watchMonths, rewards, alerts } = parse({
    watchMonths: [
      total,
      { ...total, month: '2026-13' },
      { ...total, key: 7 },
      { ...total, plays: -1 },
      { ...total, watchedMs: 32 * DAY_MS },
      'all',
    ],
    rewards: {
      days: ['2026-01-05', '2026-01-32', 7],
      badges: { noctambule: 2, fidele: 4, unknown: 1 },
      ads: { total: 5.5, weeks: { '2026-01-05': 5, next: 5 } },
    },
    alerts: {
      'news-alerts.settings': { mode: 'all', quietHours: { enabled: true, fromHour: 24, toHour: 8 } },
      'deal-alerts.settings': 'on',
      preferences: {},
    },
  });
  expect(watchMonths).toEqual([total]);
  // January 32 and badge level 4 are dropped, and 5.5 blocked ads are cut to 5.
  expect(rewards).toEqual({
    days: ['2026-01-05'],
    badges: { noctambule: 2 },
    ads: { total: 5, weeks: { '2026-01-05': 5 } },
  });
  // Hour 24 is out of range, and the news settings fall back to off as a whole.
  expect(alerts).toEqual({ 'news-alerts.settings': NEWS_ALERTS_OFF });
});

test('a file of an earlier version, with less in it, is read', () => {
  expect(parse({})).toMatchObject({
    interests: [],
    watchMonths: [],
    rewards: { days: [], badges: {}, ads: { total: 0 } },
    alerts: {},
  });
});
