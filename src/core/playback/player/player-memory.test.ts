/*
 * Checks how the subtitle style and the track choices travel between a player and a key-value
 * store. `bind` connects a test player to a store held in a map, and the tests compare what the
 * player and the map contain after `settle` has let the background reads and writes finish. They
 * cover choices that compete with a slow or failing read, the size limit of the track memory, and
 * logging.
 */
import { settle } from '@test/support/driven-clock';
import { createTestPlayer } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { createLogger, createMemorySink } from '@/core/base';
import { bindPlayerMemory, SUBTITLE_STYLE_KEY, TRACK_MEMORY_KEY } from './player-memory';
import { TrackMemory } from './tracks/track-memory';

function bind(stored: Record<string, unknown>, failingReads = 0) {
  const values = new Map(Object.entries(stored));
  const { player } = createTestPlayer();
  let reads = 0;
  const unbind = bindPlayerMemory(player, {
    get: async <T>(key: string) => {
      // Counts the reads of both keys together. Binding reads two, so `failingReads` of 2 fails
      // both of them and lets the read before the first save succeed.
      if (reads++ < failingReads) throw new Error('busy');
      await undefined;
      return (values.get(key) ?? null) as T | null;
    },
    set: async (key, value) => void values.set(key, value),
  });
  return { player, values, unbind };
}

test('the stored style is read field by field, and only a change is written', async () => {
  const stored = { size: 'xl', background: 'box' };
  const { player, values, unbind } = bind({ [SUBTITLE_STYLE_KEY]: stored });
  await settle();
  expect(player.getState().subtitleStyle).toEqual({ size: 'm', background: 'box' });
  // `toBe` compares identity: the object put in at the start is still there, so the corrected
  // style was not written back.
  expect(values.get(SUBTITLE_STYLE_KEY)).toBe(stored);

  player.setSubtitleStyle({ size: 'l', background: 'none' });
  unbind();
  player.setSubtitleStyle({ size: 's', background: 'none' });
  expect(values.get(SUBTITLE_STYLE_KEY)).toEqual({ size: 'l', background: 'none' });
});

test('a style chosen before the stored one is read wins', async () => {
  const { player } = bind({ [SUBTITLE_STYLE_KEY]: { size: 's', background: 'box' } });
  player.setSubtitleStyle({ size: 'l', background: 'none' });
  await settle();
  expect(player.getState().subtitleStyle.size).toBe('l');
});

test.each([
  ['before the stored list is read', 0],
  ['after the first read failed', 2],
])('a track choice made %s is merged into it', async (_, failingReads) => {
  const stored = [
    ['film', { audio: 'de', subtitle: null }],
    ['broken', { audio: null }],
    ['other', { subtitle: 'fr', sound: 'en', size: 3 }],
    'noise',
  ];
  const { player, values } = bind({ [TRACK_MEMORY_KEY]: stored }, failingReads);
  player.trackMemory.remember('film', { audio: 'en' });
  await settle();

  // The new `audio` wins over the stored `de`, while the stored `subtitle` of null survives.
  // `film` moves behind `other` as the latest written, and entries or fields of the wrong type are
  // dropped.
  expect(values.get(TRACK_MEMORY_KEY)).toEqual([
    ['other', { subtitle: 'fr', sound: 'en' }],
    ['film', { audio: 'en', subtitle: null }],
  ]);
});

test('a full memory drops the item written longest ago, however often it was read', () => {
  const memory = new TrackMemory(2);
  for (const id of ['a', 'b', 'a']) memory.remember(id, { audio: 'fr' });
  memory.recall('b');
  memory.remember('c', { audio: 'fr' });
  memory.restore([['old', {}]]);
  // Writing `a` again makes `b` the oldest, and recalling `b` doesn't change that, so `c` pushes
  // it out. The restored `old` finds no room.
  expect(memory.entries().map(([id]) => id)).toEqual(['a', 'c']);
});

test('a store that fails leaves a record in the log', async () => {
  const { sink, records } = createMemorySink();
  const busy = () => Promise.reject(new Error('busy'));
  bindPlayerMemory(createTestPlayer().player, { get: busy, set: busy }, createLogger(sink));
  await settle();
  expect(records()).toMatchObject([
    { event: 'subtitle_style_not_read', fields: { error: 'Error: busy' } },
    { event: 'track_choices_not_read' },
  ]);
});
