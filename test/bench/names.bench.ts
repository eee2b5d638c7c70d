/*
 * Measures how fast names are normalised, first over a generated playlist, then over very long
 * repetitive texts. The entries are built once, before any timing; the second bench takes one of
 * each kind as its model. With the JIT on, the file then runs itself again without it, under other
 * labels and with no limit on throughput or on the slowest input.
 */
import { Content, playlistParts } from '@test/stand-ins';
import { createTimeSlicer } from '@/core/base';
import { normalizeAll, normalizeEntry } from '@/core/catalogue';
import { playlistToSnapshot, type RawEntry } from '@/core/sources';
import { bestTimeMs, isJitless, report, runApart, timeWithOwnHold } from './harness';

const ENTRIES = 200_000;
const LONG_INPUT_LENGTH = 10_000;
const ACCOUNT = { url: 'http://line.provider.example:8080', username: 'jean', password: 'S3cret-99' };
const AWKWARD_PIECES = [
  ...[' ', '-', '.', '(', '*', '_', 'a', 'x', '9', 'é', 'ᴴ', '- ', '! ', 'A ', 'ᴴ ', '+1 ', '( ', '(HD)'],
  ...['HD ', 'LOW ', 'FR|', '2019 ', 'S01 ', 'Saison ', 'German ', 'French ', 'sport ', 'young adult '],
];

const entries = await mixedEntries();
const engine = isJitless ? ', no JIT' : '';
await benchSource();
await benchLongInputs();
// The condition also ends the recursion: the run without JIT starts no other.
if (!isJitless) await runApart('test/bench/names.bench.ts', { jitless: true });

async function benchSource(): Promise<void> {
  // Clears what building the playlist left behind, before the clock starts. `gc` exists only when
  // Node exposes it.
  globalThis.gc?.();
  const { elapsedMs, longestHoldMs, longestCollectionMs } = await timeWithOwnHold(() =>
    normalizeAll(entries, createTimeSlicer()),
  );
  report({
    what: `names: normalise 200,000 mixed entries${engine}`,
    figure: (entries.length / elapsedMs) * 1000,
    unit: 'entries/s',
    atLeast: isJitless ? undefined : 50_000,
  });
  report({
    what: `names: longest hold without garbage collection${engine}`,
    figure: longestHoldMs,
    unit: 'ms',
    atMost: 20,
  });
  report({
    what: `names: longest garbage collection meanwhile${engine}`,
    figure: longestCollectionMs,
    unit: 'ms',
  });
}

async function benchLongInputs(): Promise<void> {
  let slowestMs = 0;
  for (const kind of ['live', 'movie', 'series-episode'] as const) {
    const model = entries.find((entry) => entry.kind === kind) as RawEntry;
    for (const piece of AWKWARD_PIECES) {
      // `repeat` drops the fraction: "FR|" goes in 3,333 times, for 9,999 characters.
      const run = piece.repeat(LONG_INPUT_LENGTH / piece.length);
      // The second form has the run inside the text, with letters on both sides and an episode
      // mark after it, instead of touching both ends.
      for (const text of [run, `Z${run}z S01E02`]) {
        // One field is replaced at a time and the model keeps the others, except that `extra` is
        // replaced whole.
        for (const input of [{ name: text }, { group: text }, { extra: { genre: text } }]) {
          slowestMs = Math.max(slowestMs, await bestTimeMs(() => normalizeEntry({ ...model, ...input })));
        }
      }
    }
  }
  report({
    what: `names: slowest input of 10,000 characters${engine}`,
    figure: slowestMs,
    unit: 'ms',
    atMost: isJitless ? undefined : 10,
  });
}

async function mixedEntries(): Promise<RawEntry[]> {
  const playlist = Array.from(playlistParts(new Content(ENTRIES), ACCOUNT)).join('');
  return (await playlistToSnapshot(playlist)).entries;
}
