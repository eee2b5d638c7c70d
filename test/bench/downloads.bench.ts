/*
 * Compares the app's download of 1 GB with a plain pipe to a file, in speed and in peak memory.
 * The program plays two parts: without a job it serves the film and starts itself once for each
 * way, and with a job it measures that way and sends the figures back as a message. The two runs
 * follow one another, so they don't compete for the disk.
 */
import { createWriteStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';
import { startFilmServer } from '@test/stand-ins/film-server';
import { downloadFilm } from '@test/support/folder-downloads';
import { bundledInput, nextMessage, runBundled } from '@test/support/run-bundled';
import { tempFolder } from '@test/support/temp-folder';
import { GB } from '@/core/downloads';
import { peakMemoryMb, report, timeMs } from './harness';

type Job = { way: 'pipe' | 'service'; url: string };
type Figures = { megabytesPerSecond: number; peakMb: number };

const job = bundledInput<Job | null>();
if (job) process.send?.(await measure(job));
else await compare();

/** Each way runs in a process of its own, away from the server and with its own memory peak. */
async function compare(): Promise<void> {
  const server = await startFilmServer({ bytes: GB });
  const run = async (way: Job['way']) =>
    nextMessage<Figures>(
      await runBundled('test/bench/downloads.bench.ts', { input: { way, url: server.url } }),
    );
  const piped = await run('pipe');
  const downloaded = await run('service');
  server.close();
  report({
    what: 'download of 1 GB',
    figure: downloaded.megabytesPerSecond,
    unit: 'MB/s',
    baseline: { what: 'piped to a file', figure: piped.megabytesPerSecond },
    atLeast: 0.5,
  });
  report({
    what: 'download of 1 GB, memory above piping',
    figure: downloaded.peakMb - piped.peakMb,
    unit: 'MB',
    atMost: 50,
  });
}

async function measure({ way, url }: Job): Promise<Figures> {
  using home = tempFolder();
  // A response without a body pipes an empty list, which leaves an empty file.
  const pipe = async () => pipeline((await fetch(url)).body ?? [], createWriteStream(home.file('film.mp4')));
  const elapsedMs = await timeMs(way === 'pipe' ? pipe : () => downloadFilm(home.path, url));
  // Bytes per millisecond, divided by 1000, are megabytes per second: 10,000,000 bytes in 100 ms
  // give 100.
  return { megabytesPerSecond: GB / 1000 / elapsedMs, peakMb: peakMemoryMb() };
}
