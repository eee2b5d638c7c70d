/*
 * Checks how the state of the user's sources is put into words and ranked by urgency. The first
 * tables call the describing functions directly, with accounts built by `account`; the later tests
 * run `SourceHealthService` on a test store that `openSources` fills afresh. Time stands still at
 * `NOW` for both, so the day counts in the French texts can be worked out by hand. The later tests
 * change the store or call the service between two reads, and expect the next read to show it.
 */
import { openTestLibrary } from '@test/support/library';
import { entryRow, newSource } from '@test/support/store-rows';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { expect, test } from 'vitest';
import { DAY_MS, MINUTE_MS } from '@/core/base';
import { writeSourceSecret } from '@/core/device';
import type { SourceAccount } from '@/core/store';
import { describeAccount } from './describe-account';
import { describeLastSync } from './describe-last-sync';
import { healthNotice } from './health-notice';
import { SourceHealthService } from './source-health-service';

/**
 * Local time, with 2 for March. `Date` carries days past the end of the month over: day 32 is 1
 * April, and day 25 + 365 is 25 March 2027.
 */
const inMarch = (day: number, hour = 1) => new Date(2026, 2, day, hour).getTime();
/**
 * So late in the evening, `inMarch(26)`, at 01:00, is just three hours away and must still read as
 * tomorrow.
 */
const NOW = inMarch(25, 22);
const FULL = { maxConnections: 1, activeConnections: 1 };

function account(fields: Partial<SourceAccount>): SourceAccount {
  const unknown = {
    expiresAt: null,
    maxConnections: null,
    activeConnections: null,
    isTrial: null,
    createdAt: null,
  };
  // `fields` comes last, so a case can also replace the fresh `readAt`.
  return { ...unknown, status: 'unknown', readAt: NOW, ...fields };
}

/** The source "a" with three channels, then "b" and "c" without any. */
async function openSources() {
  const { store, library, secrets } = await openTestLibrary();
  await storeTelevisedChannels(store, [{ name: 'Une' }, { name: 'Deux' }, { name: 'Trois' }]);
  await store.sources.insert(newSource('b', { name: 'Salon', priority: 1 }));
  await store.sources.insert(newSource('c', { priority: 2 }));
  return { store, library, secrets, health: new SourceHealthService({ store, secrets, now: () => NOW }) };
}

// An end at exactly `NOW` is already past, and the status "expired" wins over a later date. Days
// are counted on the calendar: from the 25th at 22:00 to the 31st at 01:00 little more than five
// days pass, yet the text says 6. Six days still warn and seven don't, hence the pair 31 and 32. A
// maximum of 0 connections gives no connections line, so the status speaks instead.
test.each<[Partial<SourceAccount>, string, string]>([
  [{ expiresAt: NOW }, 'Expiré', 'bad'],
  [{ status: 'expired', expiresAt: inMarch(30) }, 'Expiré', 'bad'],
  [{ expiresAt: inMarch(25, 23) }, 'Expire aujourd’hui', 'warn'],
  [{ expiresAt: inMarch(26) }, 'Expire demain', 'warn'],
  [{ expiresAt: inMarch(31) }, 'Expire dans 6 jours', 'warn'],
  [{ expiresAt: inMarch(32) }, 'Abonnement jusqu’au 1er avril (dans 7 jours)', 'ok'],
  [{ expiresAt: inMarch(25 + 365) }, 'Abonnement jusqu’au 25 mars 2027 (dans 365 jours)', 'ok'],
  [FULL, '1 connexion utilisée sur 1', 'warn'],
  [{ maxConnections: 2, activeConnections: 0 }, '0 connexion utilisée sur 2', 'ok'],
  [{ maxConnections: 2 }, '2 connexions autorisées', 'ok'],
  [{ status: 'active', maxConnections: 0, activeConnections: 0 }, 'Compte actif', 'ok'],
  [{ status: 'active', isTrial: true }, 'Compte d’essai', 'ok'],
  [{ status: 'disabled' }, 'Compte désactivé par le fournisseur', 'bad'],
])('the account %j has the one line "%s"', (fields, text, severity) => {
  const described = describeAccount(account(fields), NOW);
  const lines = [described?.subscription, described?.connections, described?.status];
  // Comparing the whole filtered array also proves that the other two parts stay silent.
  expect(lines.filter(Boolean)).toEqual([{ text, severity }]);
  expect(described?.severity).toBe(severity);
});

// An error without a kind reads like an unexpected one. While a synchronisation runs, the text is
// about the last success, if there was one.
test.each([
  ['error', 'no-internet', 1, 'Dernière synchronisation : échouée, hors ligne', 'bad'],
  ['error', 'unexpected', 1, 'Dernière synchronisation : échouée, erreur inattendue', 'bad'],
  ['error', null, 1, 'Dernière synchronisation : échouée, erreur inattendue', 'bad'],
  ['partial', 'epg-unavailable', 1, 'Dernière synchronisation : réussie, sans le guide TV', 'warn'],
  ['partial', 'source-unavailable', 1, 'Dernière synchronisation : réussie, sans les chaînes', 'warn'],
  ['partial', 'no-internet', 1, 'Dernière synchronisation : réussie, avec un avertissement', 'warn'],
  ['ok', null, 1, 'Dernière synchronisation : réussie', 'ok'],
  ['syncing', null, 1, 'Dernière synchronisation : réussie', 'ok'],
  ['syncing', null, null, 'Pas encore synchronisée', 'ok'],
] as const)(
  'the last synchronisation: %s, %s, %s',
  (status, lastErrorKind, lastSuccessfulSyncAt, text, severity) => {
    expect(describeLastSync({ status, lastErrorKind, lastSuccessfulSyncAt })).toEqual({ text, severity });
  },
);

// Sources are named after their index, so «1» means that the second account was chosen over the
// first. Of two ends, the nearer one is told. The last case tells nothing: a count of connections
// read 16 minutes ago is too old, and an end seven days away isn't a problem yet.
test.each<[Partial<SourceAccount>[], string | undefined]>([
  [[FULL, { status: 'expired' }, { status: 'disabled' }], '«\u202f1\u202f» : l’abonnement a expiré.'],
  [
    [{ expiresAt: inMarch(26) }, { status: 'disabled' }],
    '«\u202f1\u202f» : compte désactivé par le fournisseur.',
  ],
  [[{ expiresAt: inMarch(30) }, { expiresAt: inMarch(26) }], '«\u202f1\u202f» : l’abonnement expire demain.'],
  [[{ ...FULL, readAt: NOW - 16 * MINUTE_MS }, { expiresAt: inMarch(32) }], undefined],
])('the most urgent problem is told (case %#)', (accounts, text) => {
  const sources = accounts.map((fields, index) => ({
    id: `${index}`,
    name: `${index}`,
    enabled: true,
    account: account(fields),
  }));
  expect(healthNotice(sources, NOW)?.text).toBe(text);
});

test('an account that ends soon and one without a free connection each give their home notice', async () => {
  const { store, health } = await openSources();
  expect(await health.homeNotice()).toBeNull();
  await store.sources.saveAccount('b', account(FULL));
  await store.sources.saveAccount('c', account({ expiresAt: inMarch(27) }));
  expect(await health.homeNotice()).toEqual({
    sourceId: 'c',
    severity: 'warn',
    kind: 'subscription',
    text: '«\u202fc\u202f» : l’abonnement expire dans 2 jours.',
  });

  // Disabling `c` silences its notice, and the full connections of `b` come up; the card of `c`
  // keeps its severity, as the last check shows.
  await store.sources.setEnabled('c', false);
  expect(await health.homeNotice()).toEqual({
    sourceId: 'b',
    severity: 'warn',
    kind: 'connections',
    text: '«\u202fSalon\u202f» : toutes les connexions sont utilisées.',
  });
  expect((await health.overview())[2]?.account?.severity).toBe('warn');
});

test('channels that have failed for three days show on the card, and can be hidden and shown again', async () => {
  const { store, library, health } = await openSources();
  for (const [name, days] of [
    ['Une', 9],
    ['Deux', 3.5],
    ['Trois', 2],
  ] as const) {
    for (let attempt = 0; attempt < 3; attempt++) {
      await store.variants.recordAttempt(`a:${name}`, {
        ok: false,
        startupMs: null,
        at: NOW - days * DAY_MS,
      });
    }
  }
  // `Une` at 9 days and `Deux` at 3.5 count, `Trois` at 2 doesn't. The failures outlive the
  // hiding: once the channels are shown again, this same value is back.
  const dead = { count: 2, sinceDays: 3, text: '2 chaînes ne répondent plus depuis 3 jours' };
  expect((await health.overview()).map((card) => card.dead)).toEqual([dead, null, null]);

  expect(await health.hideDeadChannels('a')).toBe(2);
  expect((await health.overview())[0]).toMatchObject({ dead: null, hiddenCount: 2 });
  expect(await library.liveChannels()).toMatchObject([{ name: 'Trois' }]);

  await health.showHiddenChannels('a');
  expect((await health.overview())[0]).toMatchObject({ dead, hiddenCount: 0 });
  expect(await library.countLive()).toBe(3);
});

test('a source whose secret stayed on another phone is locked, unless it can do without', async () => {
  const { store, secrets, health } = await openSources();
  const origin = { kind: 'm3u-url', url: 'http://tv.test/list' } as const;
  await writeSourceSecret(secrets, 'b', { origin, streamCredentials: null, epgUrl: null });
  await store.sources.insert(newSource('file', { type: 'm3u-file', priority: 3 }));
  await store.sources.insert(newSource('file-of-account', { type: 'm3u-file', priority: 4 }));
  // A file source does without a secret, as `file` shows, but an entry with `{{u}}` and `{{p}}` in
  // its locator locks it.
  const ownStream = entryRow('own', { sourceId: 'file-of-account', locator: 'http://tv.test/{{u}}/{{p}}/1' });
  await store.library.syncEntries('file-of-account', [ownStream], NOW);

  const locked = (await health.overview()).filter(({ isLocked }) => isLocked);
  expect(locked.map(({ sourceId }) => sourceId)).toEqual(['a', 'c', 'file-of-account']);
});

test('quick taps move a source one place each, as far as the end', async () => {
  const { health } = await openSources();
  // The calls start together, from the order a, b, c, and each must build on the result of the one
  // before: `c` passes `b`, then `a`, and the third call finds it in first place. Reading the same
  // starting order would lose a move.
  expect(await Promise.all([1, 2, 3].map(() => health.moveSource('c', 'up')))).toEqual([true, true, false]);
  expect(await health.moveSource('b', 'down')).toBe(false);
  expect(await health.moveSource('gone', 'down')).toBe(false);
  expect(await health.overview()).toMatchObject([
    { sourceId: 'c', rank: 1, canMoveUp: false, canMoveDown: true },
    { sourceId: 'a', rank: 2, canMoveUp: true, canMoveDown: true },
    { sourceId: 'b', rank: 3, canMoveUp: true, canMoveDown: false },
  ]);
});

// A notice needs a failure on one source and a start on another. The second case stays on `a`, the
// third plays a version that isn't known, and in the last nothing had failed.
test.each([
  [['a:Une'], 'b:Une', 'Basculé sur Salon'],
  [['a:Deux', 'unknown'], 'a:Une', null],
  [['a:Une'], 'unknown', null],
  [[], 'b:Une', null],
])('after %j failed, a start on %s says %s', async (failed, playing, notice) => {
  const { store, health } = await openSources();
  await store.library.syncEntries('b', [entryRow('Une', { sourceId: 'b' })], 0);
  expect(await health.failoverNotice(failed, playing)).toBe(notice);
});
