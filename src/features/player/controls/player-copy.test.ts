/*
 * Checks the player's texts: titles, the end time of a film and the error screen. Each table row
 * feeds one of the functions of `player-copy` and compares the French text that comes out.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { program } from '@test/support/store-rows';
import { requestOf } from '@test/support/test-player';
import { expect, test, vi } from 'vitest';
import { LIVE_RETRY_BODY, MINUTE_MS, playbackFailureCopy } from '@/core/base';
import { connectionTakenMessage } from '@/core/playback';
import { endsAtCopy, errorScreenCopy, playerTitles } from './player-copy';

// `player-copy` takes `hhmm` from the UI index. The mock puts the plain formatting module in its
// place, so the test doesn't load React Native components. Vitest hoists this call above the
// imports.
vi.mock('@/ui', () => import('@/ui/text/format'));

/**
 * Eight in the evening in local time, so that the expected clock times don't depend on the
 * machine's time zone.
 */
const AT_EIGHT = new Date(2026, 0, 5, 20).getTime();
const { item } = requestOf('live', 'TF1');
const NEWS = program('tf1', AT_EIGHT, AT_EIGHT + 40 * MINUTE_MS, {
  title: 'Le Journal',
  category: 'Sports, Sports non-event',
});

// Number 0 must still be shown, which a plain truth test would drop. Without a number or a
// programme, the channel's name serves as both kicker and title.
test.each([
  [0, NEWS, { kicker: 'TF1 · 0', title: 'Le Journal', subline: 'Sport · jusqu’à 20:40' }],
  [null, null, { kicker: 'TF1', title: 'TF1', subline: null }],
])('the titles of channel number %s', (number, now, titles) => {
  const channel = decoratedChannel('TF1', { number, now });
  expect(playerTitles(item, channel)).toEqual(titles);
});

// At minute 30 of 90, one hour is left, hence 21:00. A position past the end counts as nothing
// left, and a duration of 0 gives no text.
test.each([
  [30, 90, 'Se termine à 21:00'],
  [95, 90, 'Se termine à 20:00'],
  [30, 0, null],
])('at minute %i of %i, a film reads %s', (position, duration, text) => {
  expect(endsAtCopy(position * MINUTE_MS, duration * MINUTE_MS, AT_EIGHT)).toBe(text);
});

const SILENT = 'Les versions disponibles ne répondent pas pour le moment.';

// Each row changes only the state it names. A retry alone doesn't alter the body; it takes a
// stream that has played as well.
test.each([
  ['one version', false, {}, playbackFailureCopy('stream-unavailable').body],
  ['several', true, {}, SILENT],
  ['a retry to come', true, { liveRetry: true }, SILENT],
  ['a retry of what has played', true, { liveRetry: true, hasPlayed: true }, LIVE_RETRY_BODY],
  ['the line taken', true, { connectionBlock: { max: 1 } }, connectionTakenMessage(1)],
])('what a dead channel says, with %s', (_, hasSeveral, state, body) => {
  const view = { item, hasPlayed: false, liveRetry: false, connectionBlock: null, ...state };
  const copy = errorScreenCopy('stream-unavailable', view, hasSeveral);
  expect(copy).toMatchObject({ body, action: view.liveRetry ? 'Réessayer maintenant' : 'Réessayer' });
});
