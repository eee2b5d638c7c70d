/*
 * Covers the path from raw events and figures to what the viewer reads: counting stalls, judging
 * the stream, formatting the rows and cleaning the engine's statistics. Cases start from
 * IDLE_HEALTH and change only the fields that matter.
 */
import { expect, test } from 'vitest';
import { cleanStats } from './engine-stats';
import { healthRows } from './health-rows';
import { HealthTracker } from './health-tracker';
import { IDLE_HEALTH } from './read-health';
import { isHevc, streamVerdict } from './stream-verdict';

test('stalls count for a minute, except right after a seek or during a hand-over', () => {
  const tracker = new HealthTracker();
  const stallAt = (at: number) => {
    tracker.buffering(at, true);
    // The second report falls within the same stall, so it must not add to the count.
    tracker.buffering(at + 10, true);
    tracker.buffering(at + 20, false);
  };
  stallAt(0);
  // The grace runs to 13,000: the stall at 12,999 is excused and the one at 13,000 counts.
  tracker.seeked(10_000);
  stallAt(12_999);
  stallAt(13_000);
  tracker.handedOver();
  stallAt(20_000);
  tracker.playing();
  stallAt(59_000);

  // Those at 0, 13,000 and 59,000 count. A millisecond later the first is a full minute old and
  // leaves the window, but not the total.
  expect(tracker.snapshot(59_999)).toMatchObject({ stallsLastMinute: 3, stallsTotal: 3, stalledForMs: null });
  expect(tracker.snapshot(60_000)).toMatchObject({ stallsLastMinute: 2, stallsTotal: 3 });
});

// Forty frames lost in 20 s make exactly 120 a minute, the limit. In 14 s the rate is higher, but
// the time is too short to judge.
test.each([
  [{ failed: true }, null, 'unresponsive'],
  [{ waitingMs: 8000 }, null, 'unresponsive'],
  [{ waitingMs: 7999, stallsLastMinute: 1 }, null, 'ok'],
  [{ stallsLastMinute: 2 }, 'hevc', 'stutter'],
  [{ stallsLastMinute: 2, stats: { bufferedMs: 999 } }, null, 'unresponsive'],
  [{ stallsLastMinute: 2, stats: { bufferedMs: 4000 } }, 'H264', 'stutter'],
  [{ stallsLastMinute: 2, stats: { bufferedMs: 4000 } }, 'H.265', 'device'],
  [{ playingForMs: 20_000, stats: { droppedFrames: 40 } }, 'HEVC', 'device'],
  [{ playingForMs: 14_000, stats: { droppedFrames: 40 } }, 'HEVC', 'ok'],
])('%j in %s is %s', (health, codec, verdict) => {
  expect(streamVerdict({ ...IDLE_HEALTH, ...health, hevc: isHevc(codec) })).toBe(verdict);
});

test.each([
  [{}, 'inconnu|inconnu|inconnu|0|0|inconnu|inconnu|inconnu'],
  [
    {
      playerName: 'exoplayer',
      stats: { videoWidth: 1920, videoHeight: 1080, bitrateKbps: 1150, droppedFrames: 0 },
      stallsLastMinute: 1,
      stallsTotal: 4,
      playingForMs: 59_500,
      startupMs: 1000,
    },
    'ExoPlayer|1920 × 1080|1,2 Mb/s|1|4|0|1 min 00 s|1,0 s',
  ],
  [
    { stats: { videoWidth: 720, bitrateKbps: 999 }, playingForMs: 3_600_000, startupMs: 999.6 },
    'inconnu|inconnu|999 kb/s|0|0|inconnu|1 h 00 min|1000 ms',
  ],
])('the figures of %j', (health, values) => {
  expect(healthRows({ ...IDLE_HEALTH, ...health }).map(({ value }) => value)).toEqual(values.split('|'));
});

test('only meaningful figures of an engine are kept', () => {
  expect(
    cleanStats({ videoWidth: 0, bitrateKbps: -1, droppedFrames: null, bufferedMs: Infinity }),
  ).toBeNull();
  // A bitrate of 999.5 rounds up, and zero lost frames survive as a reading.
  expect(cleanStats({ bitrateKbps: 999.5, droppedFrames: 0 })).toEqual({
    bitrateKbps: 1000,
    droppedFrames: 0,
  });
});
