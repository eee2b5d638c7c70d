/*
 * Checks the pure gesture rules at their thresholds, one table row for each case. The first table
 * feeds start points and travels to the classifier on a 400 by 800 stage; the second feeds swipe
 * distances and release speeds to the zap rule.
 */
import { expect, test } from 'vitest';
import { classifyGesture, zapDirection } from './gesture-rules';

const STAGE = { width: 400, height: 800 };
const CHANNEL = { brightness: true, volume: true, scrub: false, hold: false, zap: true };
const FILM = { brightness: true, volume: true, scrub: true, hold: true, zap: false };

test.each([
  ['from the edge is left to the system', 24, 0, -80, FILM, null],
  ['of 11 px is still a tap', 200, 0, 11, FILM, null],
  ['sideways scrubs a film', 200, 13, 12, FILM, 'scrub'],
  ['sideways does nothing to a channel', 200, 80, 0, CHANNEL, null],
  ['as far down as sideways is vertical', 120, 12, 12, CHANNEL, 'zap'],
  ['left of the middle band sets the brightness', 119, 0, 12, CHANNEL, 'brightness'],
  ['right of it sets the volume', 281, 0, 12, CHANNEL, 'volume'],
  ['at 40 % of a film sets the brightness', 160, 0, 12, FILM, 'brightness'],
  ['from the very middle sets the volume', 200, 0, 12, FILM, 'volume'],
  ['on the right does nothing without a volume', 300, 0, 12, { ...FILM, volume: false }, null],
])('a drag %s', (_, x, dx, dy, allowed, kind) => {
  // The start height stays at 400, so only x can fall within the edge guard.
  expect(classifyGesture({ x, y: 400 }, { dx, dy }, STAGE, allowed)).toBe(kind);
});

// 64 px is enough at no speed, and 20 px is enough at 0.8 px/ms. The last row moves up but is
// flung back down, which cancels it.
test.each([
  [-64, 0, 1],
  [64, 0, -1],
  [-63, -0.7, null],
  [-20, -0.8, 1],
  [-19, -3, null],
  [-40, 2, null],
])('a swipe of %i px, released at %f px/ms, zaps by %s', (dy, vy, direction) => {
  expect(zapDirection(dy, vy)).toBe(direction);
});
