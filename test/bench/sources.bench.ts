/*
 * Measures how a playlist or a panel becomes a snapshot: parsing time against a plain split,
 * loading over the network, and memory held on the way. A normal run goes through these in turn
 * and at the end starts the script once more without JIT, where it takes a single untargeted
 * figure and stops. The memory steps compare readings made before a load, when its stream runs
 * dry, and after it.
 */
import { Content, playlistParts, startStandInsApart } from '@test/stand-ins';
import { createTimeSlicer, toFailureKind } from '@/core/base';
import { createFetchHttpClient, M3UProvider, playlistToSnapshot, XtreamProvider } from '@/core/sources';
import { createLocatorMaker } from '@/core/sources/locators/locator-maker';
import { M3UParser, parseM3U } from '@/core/sources/playlist/m3u-parser';
import { bestTimeMs, isJitless, report, runApart, timeMs, timeWithOwnHold } from './harness';

const ENTRIES = 200_000;
const SLICE_LENGTH = 262_144;
// Other work on the machine disturbs a parse more often than the far shorter split it is compared with.
const RUNS = 25;
const MEGABYTE = 1_048_576;
const ACCOUNT = { url: 'http://line.provider.example:8080', username: 'jean', password: 'S3cret-99' };
const http = createFetchHttpClient();

if (isJitless) {
  const text = playlistOf(ENTRIES);
  const figure = await timeMs(() => playlistToSnapshot(text));
  report({ what: 'playlist: 200,000 entries to a snapshot, no JIT', figure, unit: 'ms' });
} else {
  await benchParsing();
  await benchNetwork();
  // A quarter of the entries, then all of them, under the same limit of 5 MB: what is held beyond
  // the entries may not grow with the playlist.
  await benchMemory(ENTRIES / 4);
  await benchMemory(ENTRIES);
  await benchEndlessLine();
  await runApart('test/bench/sources.bench.ts', { jitless: true });
}

async function benchParsing(): Promise<void> {
  const text = playlistOf(ENTRIES);
  // The split reads the same text on the same machine, so the goal is a ratio: if it takes 50 ms,
  // the parse may take 200.
  const splitMs = await bestTimeMs(() => text.split('\n'), RUNS);
  const parseMs = await bestTimeMs(() => parseInSlices(text), RUNS);
  report({
    what: `playlist: parse 200,000 entries (${Math.round(text.length / MEGABYTE)} MB)`,
    figure: parseMs,
    unit: 'ms',
    baseline: { what: 'splitting into lines', figure: splitMs },
    atMost: 4,
  });

  // The new name is two characters longer, while the baseline remains the split of the first text.
  const unusual = text.replaceAll(' tvg-id=', ' tvg-chno=');
  report({
    what: 'playlist: the same with attributes that are not a panel’s',
    figure: await bestTimeMs(() => parseInSlices(unusual), RUNS),
    unit: 'ms',
    baseline: { what: 'splitting into lines', figure: splitMs },
    atMost: 4,
  });

  let lines = 0;
  // The counter steps with each attribute found: number 0 is replaced, 1 stays, 2 is replaced.
  const mixed = text.replaceAll(' tvg-id=', (attribute) => (lines++ % 2 ? attribute : ' tvg-chno='));
  report({
    what: 'playlist: the same with attributes that alternate from line to line',
    figure: await bestTimeMs(() => parseInSlices(mixed), RUNS),
    unit: 'ms',
    baseline: { what: 'splitting into lines', figure: splitMs },
    atMost: 4,
  });

  const addresses = parseM3U(text).items.map(({ url }) => url);
  // Each run makes one locator maker and puts all the addresses through it, so its setup is part
  // of the time.
  report({
    what: 'playlist: take the credentials out of 200,000 addresses',
    figure: await bestTimeMs(() => addresses.map(createLocatorMaker(ACCOUNT))),
    unit: 'ms',
    baseline: { what: 'parsing', figure: parseMs },
    atMost: 1,
  });
}

async function benchNetwork(): Promise<void> {
  const { playlistUrl, url, username, password, close } = await startStandInsApart({ entries: ENTRIES });
  const deps = { http, slicer: createTimeSlicer() };
  const panel = new XtreamProvider({ baseUrl: url, credentials: { username, password } }, deps);
  // The first request loads the platform's HTTP stack, which is not what is measured.
  await panel.authenticate();
  const cases = [
    ['playlist: 200,000 entries', () => new M3UProvider({ kind: 'url', url: playlistUrl }, deps).load()],
    ['panel: 100,000 films', () => panel.getMovies()],
  ] as const;
  for (const [name, load] of cases) {
    // Clears what the case before left behind, which would otherwise be collected during this one.
    // The function exists only when Node exposes it, hence the optional call.
    globalThis.gc?.();
    const { elapsedMs, longestHoldMs, longestCollectionMs } = await timeWithOwnHold(load);
    report({ what: `${name} from the network to a snapshot`, figure: elapsedMs, unit: 'ms' });
    report({
      what: `${name}, longest hold without garbage collection`,
      figure: longestHoldMs,
      unit: 'ms',
      atMost: 20,
    });
    report({
      what: `${name}, longest garbage collection meanwhile`,
      figure: longestCollectionMs,
      unit: 'ms',
    });
  }
  await close();
}

async function benchMemory(entries: number): Promise<void> {
  const before = heldMb();
  const { provider, heldAtEndMb } = streamed(playlistParts(new Content(entries), ACCOUNT));
  const snapshot = await provider.load();
  // `snapshot` is still used on the next line, which keeps the entries reachable through the
  // collections in `heldMb`. With readings of 40 MB before, 103 at the end of the stream and 100
  // here, the entries take 60 MB and 3 lie beyond them.
  const withEntries = heldMb();
  const name = `playlist: ${snapshot.entries.length.toLocaleString('en')} entries`;
  report({ what: `${name}, memory of the entries`, figure: withEntries - before, unit: 'MB' });
  report({ what: `${name}, memory beyond them`, figure: heldAtEndMb() - withEntries, unit: 'MB', atMost: 5 });
}

async function benchEndlessLine(): Promise<void> {
  const before = heldMb();
  // 3,200 blocks of 65,536 characters make 200 MB, but `fill` repeats one string, so the input
  // itself takes little memory.
  const { provider, heldAtEndMb } = streamed(['#EXTM3U ', ...Array(3200).fill('x'.repeat(65_536))]);
  const kind = await provider.load().then(() => 'success', toFailureKind);
  // The load has to be refused for this reason; any other outcome would make the memory figure
  // meaningless.
  if (kind !== 'invalid-playlist') throw new Error(`A text without a line feed ended in ${kind}`);
  const figure = heldAtEndMb() - before;
  report({ what: 'playlist: 200 MB without a line feed, memory held', figure, unit: 'MB', atMost: 5 });
}

/** A provider over a file made as it is read; notes the memory held when its last byte has been taken. */
function streamed(parts: Iterable<string>) {
  // The iterator is stepped by hand because one pull stops midway and the next goes on from there;
  // leaving a `for...of` early would close a generator.
  const remaining = parts[Symbol.iterator]();
  let heldAtEnd = 0;
  const file = new ReadableStream<Uint8Array>(
    {
      // With a high-water mark of 0, this runs only when the reader asks for more, so no block
      // waits in a queue. Parts are joined up to at least 65,536 characters. The call that finds
      // none left comes after the last block was taken, which is the moment to read the memory.
      pull(controller) {
        let block = '';
        for (let part = remaining.next(); !part.done; part = remaining.next()) {
          block += part.value;
          if (block.length >= 65_536) break;
        }
        if (block !== '') return controller.enqueue(Buffer.from(block));
        heldAtEnd = heldMb();
        controller.close();
      },
    },
    { highWaterMark: 0 },
  );
  return {
    provider: new M3UProvider({ kind: 'text', read: () => file }, { http }),
    heldAtEndMb: () => heldAtEnd,
  };
}

function heldMb(): number {
  // Byte arrays are only given back by the collection after the one that finds them unused.
  globalThis.gc?.();
  globalThis.gc?.();
  // `external` adds the buffers that live outside the JavaScript heap.
  const { heapUsed, external } = process.memoryUsage();
  return (heapUsed + external) / MEGABYTE;
}

function playlistOf(entries: number): string {
  return Array.from(playlistParts(new Content(entries), ACCOUNT)).join('');
}

function parseInSlices(text: string): void {
  const parser = new M3UParser();
  // Slices are cut by length, so a line can begin in one and end in the next. A text of 600,000
  // characters gives two full slices and one of 75,712.
  for (let start = 0; start < text.length; start += SLICE_LENGTH) {
    parser.push(text.slice(start, start + SLICE_LENGTH));
  }
  parser.end();
}
