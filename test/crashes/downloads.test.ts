/*
 * Downloads a film in a child process that is killed twenty times, then lets a last one finish and
 * compares checksums with what the server sends. All runs share one home folder, so each start
 * meets what the kill before it left there.
 */
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { globSync, readFileSync, statSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { filmBlocks, startFilmServer } from '@test/stand-ins';
import { kill, nextMessage, runBundled } from '@test/support/run-bundled';
import { tempFolder } from '@test/support/temp-folder';
import { expect, onTestFinished, test } from 'vitest';

const KILLS = 20;
const FILM_BYTES = 40_000_000;

const checksumOf = (bytes: Uint8Array) => createHash('sha256').update(bytes).digest('hex');

test.each(['honours', 'ignores', 'cuts'] as const)(
  'a download killed twenty times ends as the original, from a server that %s ranges',
  async (ranges) => {
    using home = tempFolder();
    const server = await startFilmServer({ bytes: FILM_BYTES, ranges, blockPauseMs: 2 });
    onTestFinished(server.close);
    const start = () =>
      runBundled('test/crashes/downloader.ts', { input: { home: home.path, url: server.url } });
    const files = () => globSync(home.file('downloads/*'));
    const size = () => files().map((file) => statSync(file).size)[0] ?? 0;

    let killsMidFile = 0;
    for (let run = 0; run < KILLS; run++) {
      const downloader = await start();
      await nextMessage(downloader);
      // Every other kill waits for the transfer; the rest meet the start-up.
      const before = size();
      // Waits for a different size, not a larger one, as a transfer that starts over can shrink
      // the file. A file that is already whole might never change, so it isn't waited for.
      if (run % 2 === 1 && before < FILM_BYTES)
        await expect.poll(size, { interval: 2, timeout: 20_000 }).not.toBe(before);
      await sleep(Math.random() * 40);
      await kill(downloader);
      if (size() > 0 && size() < FILM_BYTES) killsMidFile++;
    }
    expect(await once(await start(), 'exit')).toEqual([0, null]);

    // Without enough kills inside the file, the matching checksum would say little about resuming.
    expect(killsMidFile).toBeGreaterThan(3);
    const original = checksumOf(Buffer.concat([...filmBlocks(0, FILM_BYTES)]));
    expect(files().map((file) => checksumOf(readFileSync(file)))).toEqual([original]);
  },
  120_000,
);
