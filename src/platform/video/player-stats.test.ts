import { expect, test } from 'vitest';
import { bufferedAheadMs, liveAheadSeconds, systemPlayerStats } from './player-stats';

const track = {
  size: { width: 1920, height: 1080 },
  averageBitrate: null,
  peakBitrate: 6_000_000,
  bitrate: 1,
};

test.each([
  [track, 12.5, { videoWidth: 1920, videoHeight: 1080, bitrateKbps: 6000, bufferedMs: 2500 }],
  [null, 9, { bufferedMs: 0 }],
  [null, -1, null],
])('the system player’s figures, case %#', (track, bufferedPositionSec, stats) => {
  expect(systemPlayerStats({ track, bufferedPositionSec, currentTimeSec: 10 })).toEqual(stats);
});

test.each([
  [[], undefined, 0],
  [
    [
      { start: 0, end: 5 },
      { start: 8, end: 14 },
    ],
    4000,
    4,
  ],
  [[{ start: 11, end: 14 }], 0, 3],
  [[{ start: 11.5, end: 14 }], 0, 0],
])('at 10 s, %j holds %s ms ahead, or %d s of a live stream', (ranges, aheadMs, liveSec) => {
  expect([bufferedAheadMs(ranges, 10), liveAheadSeconds(ranges, 10)]).toEqual([aheadMs, liveSec]);
});
