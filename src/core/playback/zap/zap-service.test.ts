/*
 * Checks the weighted draw by itself, then the surprise and the health scan of a service built on
 * a fake library and fake reliability figures. The fake notes each batch of ids it is asked about,
 * which lets the scan's order and extent be checked.
 */
import { expect, test } from 'vitest';
import type { DecoratedChannel } from '@/core/library';
import { pickSurprise } from './surprise';
import { ZapService, type ZapServiceDeps } from './zap-service';

const channelOf = (id: string, adult = false) => ({ id, adult, now: null }) as DecoratedChannel;

/** Channels whose id begins with "dead" start one time in ten. */
function serviceOver(onAir: string[], interests?: ZapServiceDeps['interests']) {
  const asked: (readonly string[])[] = [];
  const service = new ZapService({
    library: {
      onAirForYou: async () =>
        onAir.map((id) => ({ channel: channelOf(id), program: null, reason: 'À l’antenne' })),
    },
    interests,
    reliability: async (ids) => {
      asked.push(ids);
      return new Map(ids.map((id) => [id, id.startsWith('dead') ? 0.1 : null]));
    },
  });
  return { service, asked };
}

// The weights are 1 for a, 0.88 × 3 for b and 1.5 for w: 5.14 in all.
test.each([
  [-1, 'a', 'top'],
  [0.99 / 5.14, 'a', 'top'],
  [1.01 / 5.14, 'b', 'your team'],
  [3.63 / 5.14, 'b', 'your team'],
  [3.65 / 5.14, 'w', 'your show'],
  [1, 'w', 'your show'],
])('a draw of %d gives %s', (value, channelId, reason) => {
  // `adult` and `out` are dropped before ranks are given, so a has rank 0 and b rank 1. A draw of
  // 3.63 less 1 leaves 2.63, within b's 2.64; 3.65 leaves 2.65, so it passes on to w.
  const draw = pickSurprise({
    ranked: ['adult', 'out', 'a', 'b'].map((id) => ({ channelId: id, reason: 'top', adult: id === 'adult' })),
    wishes: [
      { channelId: 'w', reason: 'your show' },
      { channelId: 'b', reason: 'your team' },
      { channelId: 'out', reason: 'your team' },
    ],
    exclude: new Set(['out']),
    random: () => value,
  });
  expect(draw).toEqual({ channelId, reason, fromWish: channelId !== 'a' });
});

test('a surprise is never the playing channel or a dead one, and repeats only when nothing else is left', async () => {
  const { service } = serviceOver(['now', 'dead', 'a', 'b'], {
    // A failure to load the interests must not prevent a surprise from the channels on air.
    home: () => Promise.reject(new Error('storage')),
  });
  const drawn = [];
  // A random value of 0 takes the first candidate, so the results show directly what was excluded
  // on each turn.
  for (let turn = 0; turn < 4; turn++)
    drawn.push(await service.surprise({ current: 'now', random: () => 0 }));
  expect(drawn.map((result) => result?.channel.id)).toEqual(['a', 'b', 'a', 'b']);
  expect(drawn[0]?.list).toHaveLength(4);
});

test('an envy on air can be the surprise, unless it is adult', async () => {
  const live = [
    { channels: [channelOf('x')], adult: true, reason: 'hidden' },
    { channels: [channelOf('y', true)], adult: false, reason: 'hidden' },
    { channels: [channelOf('w')], adult: false, reason: 'your team' },
  ];
  const { service } = serviceOver([], { home: async () => ({ live }) });
  // A group marked adult and a channel marked adult are both left out, so the last entry is the
  // one drawn.
  expect(await service.surprise({ random: () => 0 })).toMatchObject({
    channel: { id: 'w' },
    reason: 'your team',
  });
  expect(await service.surprise({ current: 'w' })).toBeNull();
});

test('the health of a long list is learnt around the playing channel first, and only while it is wanted', async () => {
  const ids = Array.from({ length: 5000 }, (_, index) =>
    index % 1000 === 999 ? `dead${index}` : `c${index}`,
  );
  const { service, asked } = serviceOver([]);
  const found: string[][] = [];
  const scan = { ids, playingId: 'c3', onUnhealthy: (dead: ReadonlySet<string>) => found.push([...dead]) };

  await service.scanHealth({ ...scan, isCurrent: () => true });
  // The playing channel is at index 3, and 25 ids on either side make 51: 22 wrap round to the end
  // of the list and 29 run from 0 to 28.
  expect(asked[0]).toEqual([...ids.slice(-22), ...ids.slice(0, 29)]);
  // Sorting both sides shows that each id is asked about exactly once.
  expect(asked.flat().sort()).toEqual([...ids].sort());
  // The reports are cumulative: the first window holds one dead channel, and the last report holds
  // all five.
  expect([found[0], found.at(-1)?.length]).toEqual([['dead4999'], 5]);

  // Empties both arrays in place, as the fakes go on writing to these same arrays.
  asked.length = found.length = 0;
  await service.scanHealth({ ...scan, isCurrent: () => false });
  // One batch is still asked for, but its dead channel is not reported once the scan is no longer
  // wanted.
  expect([asked.length, found.length]).toEqual([1, 0]);
});
