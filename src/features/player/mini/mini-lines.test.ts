/*
 * Checks which names the mini bar shows, and that the same name never appears on both lines.
 */
import { expect, test } from 'vitest';
import { miniLines } from './mini-lines';

/**
 * The base case is a live channel without a programme, and each row overrides parts of it. Its
 * subtitle turns up in none of the live results, since only items that aren't live use it.
 */
const CHANNEL = { live: true, programme: null, channel: 'TF1', item: 'FR| TF1', subtitle: 'Le Journal' };

test.each([
  ['a programme over its channel', { programme: 'Koh-Lanta' }, 'Koh-Lanta', 'TF1'],
  ['a channel without a guide alone', {}, 'TF1', ''],
  ['a programme named after its channel once', { programme: 'TF1' }, 'TF1', ''],
  ['the item, when the channel’s name is an address', { channel: 'http://tv.test/1' }, 'FR| TF1', ''],
  ['an episode under its series', { live: false, item: 'Lupin', subtitle: 'S1 · É2' }, 'Lupin', 'S1 · É2'],
])('the mini bar names %s', (_, changes, title, detail) => {
  expect(miniLines({ ...CHANNEL, ...changes })).toEqual({ title, detail });
});
