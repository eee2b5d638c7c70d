import { inspect } from 'node:util';
import { type Fault, playlistParts, type StandIns, startStandIns } from '@test/stand-ins';
import { describe, expect, onTestFinished, test } from 'vitest';
import { type FailureKind, systemTimers, type Timers } from '@/core/base';
import {
  createFetchHttpClient,
  M3UProvider,
  resolveLocator,
  type StoredEntries,
  XtreamProvider,
} from './index';

const PATIENCE_MS = 1500;

/**
 * Closing is registered as soon as the server runs, so it also happens when the test fails.
 */
async function start(entries = 200, timers: Timers = systemTimers) {
  const server = await startStandIns({ entries });
  onTestFinished(() => server.close());
  const http = createFetchHttpClient(undefined, timers);
  const credentials = { username: server.username, password: server.password };
  return {
    server,
    playlist: (fault?: Fault) => new M3UProvider({ kind: 'url', url: server.playlistUrl(fault) }, { http }),
    panel: (stored?: StoredEntries) =>
      new XtreamProvider({ baseUrl: server.url, credentials }, { http, stored }),
  };
}

/** Makes every timeout fire after a moment, and records the ones that did. */
function impatientTimers() {
  const expiredMs: number[] = [];
  // Ignores the delay asked for when waiting, but records it: a limit of 120,000 ms fires after
  // 1,500 ms and is noted as 120,000.
  const after: Timers['after'] = (delayMs, task) =>
    systemTimers.after(PATIENCE_MS, () => {
      expiredMs.push(delayMs);
      task();
    });
  return { expiredMs, timers: { ...systemTimers, after } };
}

/**
 * Takes the second line of each part as its address, then drops the first part, so that index 0 is
 * the first entry's address.
 */
function addressesOf(server: StandIns): string[] {
  return Array.from(playlistParts(server.content, server), (part) => part.split('\n')[1] ?? '').slice(1);
}

test('a playlist and a panel give the same 100,000 entries, without the password', {
  timeout: 120_000,
}, async () => {
  const { server, playlist, panel } = await start(100_000);
  // The credentials are set apart: they are needed to rebuild addresses, and would make the
  // password check at the end fail.
  const { credentials, ...snapshot } = await playlist().load();
  const client = panel();
  const live = await client.getLiveChannels();
  const series = (await client.getSeries()).entries;
  const listed = [...live.entries, ...(await client.getMovies()).entries];
  // Episodes are asked for series by series and appended after channels and films, since the
  // addresses are compared by position below.
  for (const { name, extra } of series)
    listed.push(...(await client.getSeriesEpisodes(Number(extra.series_id), name)));

  const addresses = addressesOf(server);
  const { counts } = server.content;
  for (const entries of [snapshot.entries, listed]) {
    const count = (kind: string) => entries.filter((entry) => entry.kind === kind).length;
    expect(['live', 'movie', 'series-episode'].map(count)).toEqual([
      counts.live,
      counts.films,
      counts.episodes,
    ]);
    expect(new Set(entries.map(({ key }) => key)).size).toBe(100_000);
    // Putting the credentials back into a locator must give the server's address at the same
    // index. `find` returns the first entry that differs, so undefined means that none does.
    expect(
      entries.find(({ locator }, at) => resolveLocator(locator, credentials) !== addresses[at]),
    ).toBeUndefined();
  }
  expect(JSON.stringify([snapshot, listed, series, live.epg]).includes(server.password)).toBe(false);
});

describe.each(['playlist', 'panel'] as const)('a %s', (source) => {
  const headLimitMs = source === 'playlist' ? 120_000 : 90_000;

  // The last column lists the timeouts that must fire, in milliseconds. An empty list means that
  // the failure is noticed without waiting for one.
  test.each<[Fault, FailureKind, number[]]>([
    ['hang', 'source-unavailable', [headLimitMs]],
    ['stall', 'source-unavailable', [60_000]],
    ['cut', 'source-unavailable', []],
    ['401', 'invalid-credentials', []],
    ['404', 'source-unavailable', []],
    ['redirect-loop', 'source-unavailable', []],
    ['html', source === 'playlist' ? 'invalid-playlist' : 'source-unavailable', []],
  ])('that misbehaves (%s) ends in %s', async (fault, kind, limitsMs) => {
    const { timers, expiredMs } = impatientTimers();
    // Shortened timers are used only where a timeout is expected; elsewhere they could cut off a
    // slow but normal answer.
    const { server, playlist, panel } = await start(200, limitsMs.length > 0 ? timers : systemTimers);
    server.misbehave('get_live_streams', fault);

    const load = source === 'playlist' ? playlist(fault).load() : panel().getLiveChannels();
    // Turns the rejection into a value. A load that succeeds would give a snapshot, which has no
    // `kind` and fails the check below.
    const error: unknown = await load.catch((failure) => failure);

    expect(error).toMatchObject({ kind });
    expect(expiredMs).toEqual(limitsMs);
    // Unlimited depth also searches nested causes, where a request's address could remain.
    expect(inspect(error, { depth: null })).not.toContain(server.password);
  });
});

test('redirects are followed', async () => {
  const { server, playlist, panel } = await start();
  server.misbehave('panel', 'redirect');
  expect((await playlist('redirect').load()).entries).toHaveLength(200);
  expect(await panel().authenticate()).toMatchObject({ status: 'active', maxConnections: 1 });
});

// An empty list is doubtful only when channels are already stored: then 'live' is marked
// unavailable, so that they stay.
test.each([
  [true, ['live']],
  [false, undefined],
])(
  'an empty live list, with stored channels: %s, leaves unavailable %j',
  async (hasLive, unavailableKinds) => {
    const { server, panel } = await start();
    server.misbehave('get_live_streams', 'empty');
    const stored = { hasLiveEntries: async () => hasLive, groupsByKey: async () => new Map() };
    expect((await panel(stored).getLiveChannels()).unavailableKinds).toEqual(unavailableKinds);
  },
);

test('failed categories are asked twice, then known entries keep their group until the panel recovers', async () => {
  const { server, panel } = await start();
  // Only the first channel has a stored group, so the second shows what an unknown entry gets:
  // null.
  const client = panel({
    hasLiveEntries: async () => true,
    groupsByKey: async () => new Map([['xt_live_1', 'Stored']]),
  });
  const firstGroups = async () =>
    (await client.getLiveChannels()).entries.slice(0, 2).map(({ group }) => group);
  server.misbehave('get_live_categories', '500', 3);

  // Order matters: the same client is asked twice, and its second answer must carry the server's
  // groups instead of the stored one.
  expect(await firstGroups()).toEqual(['Stored', null]);
  expect(await firstGroups()).toEqual([server.content.live(0).group, server.content.live(1).group]);
});
