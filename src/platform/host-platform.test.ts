/*
 * Runs the real `createHostPlatform` in Node, with fakes in place of the native modules and local
 * servers in place of the sources. `openPlatform` gives a test its own platform and closes it at
 * the end. The fakes' shared state, such as `storage` and `receiver`, lets a test prepare the
 * phone beforehand and look at its files afterwards. Many tests start the platform twice, to see
 * what one run leaves to the next.
 */
import { existsSync, mkdirSync, readdirSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { SCENARIOS } from '@test/platform/contract';
import { openConnections } from '@test/platform/native/expo-sqlite';
import { receiver } from '@test/platform/native/react-native-google-cast';
import { storage } from '@test/platform/native/storage';
import { worldOf } from '@test/platform/world';
import { startStandIns } from '@test/stand-ins';
import { settle } from '@test/support/driven-clock';
import { afterAll, describe, expect, onTestFinished, test, vi } from 'vitest';
import { createHostPlatform } from './host-platform';
import type { PlaylistFile } from './picker/playlist-file';
import { WakefulTimers } from './video/wakeful-timers';

// Vitest lifts these calls above the imports, so `host-platform` already loads the fakes.
vi.mock('expo', () => ({}));
vi.mock('expo/fetch', () => import('@test/platform/native/expo-fetch'));
// Without `expoConfig`, the version is undefined and the AI preset is read from an empty object.
vi.mock('expo-constants', () => ({ default: {} }));
vi.mock('expo-document-picker', () => import('@test/platform/native/expo-document-picker'));
vi.mock('expo-file-system', () => import('@test/platform/native/expo-file-system'));
vi.mock('expo-network', () => ({}));
vi.mock('expo-notifications', () => ({ setNotificationHandler() {} }));
vi.mock('expo-secure-store', () => import('@test/platform/native/expo-secure-store'));
vi.mock('./sharing/sharing', () => ({ sharing: { removeLeftovers() {} } }));
vi.mock('expo-sqlite', () => import('@test/platform/native/expo-sqlite'));
vi.mock('expo-video', async () => {
  const { ClipPlayer } = await import('@test/platform/native/video-player');
  return { createVideoPlayer: () => new ClipPlayer(), isPictureInPictureSupported: () => true };
});
vi.mock('react-native', () => ({ NativeModules: {} }));
vi.mock('react-native-google-cast', () => import('@test/platform/native/react-native-google-cast'));
vi.mock('react-native-quick-crypto', () => import('@test/platform/native/react-native-quick-crypto'));

// Node has no `requestIdleCallback`, so the callback runs on a coming turn of the event loop.
vi.stubGlobal('requestIdleCallback', setImmediate);

const standIns = await startStandIns();
afterAll(() => standIns.close());

async function openPlatform() {
  const platform = await createHostPlatform();
  // Runs after a failed test too. A test may also close the platform itself, since closing twice
  // is harmless.
  onTestFinished(() => platform.close());
  return platform;
}

// Each scenario of the shared contract becomes a test under its own title, with a new platform.
test.each(SCENARIOS.map((scenario) => [scenario.title, scenario] as const))(
  '%s',
  async (_, { run, expected }) => {
    expect(await run(await openPlatform(), worldOf(standIns))).toEqual(expected);
  },
);

test('with the usual timers stopped, as when the app is left, slices go on and a request runs out of time', async () => {
  const { adapters, playerTimers } = await openPlatform();
  // Faked only once the platform is open. `setImmediate` stays real, so turns of the event loop
  // still come.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const request = adapters.http.get(standIns.playlistUrl('hang'), { timeoutMs: 5000 });
  // Asked for at once: on a busy computer the timers may run by themselves before the slice has ended.
  const timeout = expect(request).rejects.toMatchObject({ name: 'AbortError' });
  // Moves the clock to the deadline without firing any faked timer.
  vi.setSystemTime(Date.now() + 5000);

  await (adapters.slicer?.maybeYield() ?? expect.unreachable());
  // Ticks by hand, since nothing advances the faked `setTimeout`.
  if (playerTimers instanceof WakefulTimers) playerTimers.tick();

  await timeout;
});

test('the picture follows a receiver, until the platform is closed', async () => {
  // The fake receiver belongs to the module, so a connection would otherwise last into later
  // tests.
  onTestFinished(receiver.reset);
  const { engine, tv, close } = await openPlatform();
  receiver.connect('Salon');
  await settle();
  engine.load({ url: 'http://tv.test/a.mp4', container: 'mp4', headers: null, live: false, startAtMs: 0 });
  expect([engine.name, tv.route()]).toEqual(['exoplayer', { kind: 'cast', device: 'Salon' }]);
  expect(tv.CastButton).not.toBeNull();
  await close();
  receiver.disconnect();
  // Closing released the port, so the disconnection goes unheard and the route stays as it was.
  expect(tv.route().kind).toBe('cast');
});

describe('the database', () => {
  test('is read without half-done rows, and with every commit made before the question', async () => {
    const { sql } = (await openPlatform()).adapters;
    const count = () => sql.reader?.get('SELECT count(*) AS rows FROM items');
    // The transaction stays open after this call, so the reader must still count the two committed
    // rows.
    await sql.exec('CREATE TABLE items (id); INSERT INTO items VALUES (1), (2); BEGIN; DELETE FROM items;');
    expect(await count()).toEqual({ rows: 2 });

    const slowRead = sql.reader?.get('SELECT id FROM items');
    await sql.exec('SELECT 1');
    await sql.exec('COMMIT');
    // The read asked before COMMIT still finds row 1, and the count asked after it finds none.
    expect(await Promise.all([slowRead, count()])).toEqual([{ id: 1 }, { rows: 0 }]);
  });

  test('answers a question asked again with what was written meanwhile', async () => {
    const { sql } = (await openPlatform()).adapters;
    const count = () => sql.get('SELECT count(*) AS rows FROM items');
    await sql.exec('CREATE TABLE items (id)');
    // All four are asked without waiting, so they must be answered in the order of asking: the
    // counts before the insert give 0 and the one after it gives 1.
    const answers = await Promise.all([count(), count(), sql.run('INSERT INTO items VALUES (1)'), count()]);
    expect(answers).toEqual([{ rows: 0 }, { rows: 0 }, { changes: 1 }, { rows: 1 }]);
    // Equal answers are still separate objects, so a caller that changes its row doesn't change
    // another's.
    expect(answers[0]).not.toBe(answers[1]);
  });

  test('answers equal reads together, but never across a write, and with rows of their own', async () => {
    const { sql } = (await openPlatform()).adapters;
    await sql.exec('CREATE TABLE items (id); INSERT INTO items VALUES (1)');
    // `random()` differs at each run, so two equal draws prove that the query ran once. Shifting
    // 64 bits by 11 leaves 53, which a JavaScript number holds exactly.
    const read = (id: string | number = 1) =>
      sql.all('SELECT id, random() >> 11 AS draw FROM items WHERE id = ?', [id]);

    // The gap skips the result of the DELETE. The column has no type, so the text '1' doesn't
    // match the integer 1: sharing the answer of `read(1)` would show up as a row.
    const [first, twin, asText, , afterWrite] = await Promise.all([
      read(),
      read(),
      read('1'),
      sql.run('DELETE FROM items'),
      read(),
    ]);
    expect(twin).toEqual(first);
    expect(twin[0]).not.toBe(first[0]);
    expect([asText, afterWrite]).toEqual([[], []]);
  });

  test('can give space back, and opens without writing to its file', async () => {
    // The first run creates the file, which can't be done without writing. Only the second opening
    // is judged.
    const before = await createHostPlatform();
    await before.adapters.sql.exec('CREATE TABLE items (id)');
    await before.close();

    const { sql } = (await openPlatform()).adapters;
    // 2 is SQLite's incremental mode, in which free pages are given back on request.
    expect(await sql.get('PRAGMA auto_vacuum')).toEqual({ auto_vacuum: 2 });
    // An empty log means that opening has written no page.
    expect(statSync(join(storage.root, 'ivro.db-wal')).size).toBe(0);
  });

  test('keeps no small write waiting for the disk', async () => {
    const { sql } = (await openPlatform()).adapters;
    // With a write-ahead log, this level syncs at checkpoints rather than at each commit.
    const NORMAL = 1;
    expect(await sql.get('PRAGMA synchronous')).toEqual({ synchronous: NORMAL });
  });

  test('opens on a phone too full for the small file that connections share', async () => {
    const before = await createHostPlatform();
    await before.adapters.sql.exec('CREATE TABLE items (id); INSERT INTO items VALUES (1)');
    await before.close();
    // The link leads into a folder that doesn't exist, so SQLite can neither open nor create its
    // shared-memory file.
    symlinkSync('/nowhere/at-all', join(storage.root, 'ivro.db-shm'));

    const { sql } = (await openPlatform()).adapters;
    expect(await sql.all('SELECT id FROM items')).toEqual([{ id: 1 }]);
  });

  test('is left closed by a failed start, and by closing twice', async () => {
    const file = join(storage.root, 'ivro.db');
    // Longer than SQLite's 100-byte header, so the file is refused for its content and not taken
    // for a new, empty database.
    writeFileSync(file, 'not a database, '.repeat(100));
    await expect(createHostPlatform()).rejects.toThrow('not a database');
    expect(openConnections.size).toBe(0);

    // With the broken file gone, the same process must be able to start again.
    rmSync(file);
    const platform = await openPlatform();
    // The store may close the database first, and the platform then closes it once more.
    await platform.adapters.sql.close();
    await platform.close();
    expect(openConnections.size).toBe(0);
  });
});

// A picked file is copied to the cache and can be used once. `é` takes two bytes and the `#`
// before them one, 400,001 in all, so a read of an even length from the start cuts a letter in
// half.
describe('a picked playlist', () => {
  // Longer than one read, with a letter split across two reads.
  const TEXT = `#${'é'.repeat(200_000)}`;
  const copies = () => join(storage.root, 'cache/DocumentPicker');
  const copyNames = () => (existsSync(copies()) ? readdirSync(copies()) : []);

  // Each entry is one way to be done with the file. The shared body then checks that the copy is
  // gone.
  test.each<[string, (file: PlaylistFile) => Promise<unknown>]>([
    ['read', async (file) => expect(await file.read()).toBe(TEXT)],
    ['streamed', async (file) => expect(await new Response(file.stream()).text()).toBe(TEXT)],
    ['discarded', async (file) => file.discard()],
    [
      'given up halfway',
      async (file) => {
        const reader = file.stream().getReader();
        await reader.read();
        // Proves that a copy existed, so that the empty folder at the end means it was deleted.
        expect(copyNames()).toHaveLength(1);
        await reader.cancel();
      },
    ],
    [
      'given up while it is copied',
      async (file) => {
        const reader = file.stream().getReader();
        // Not awaited, so the cancel arrives while the first read is pending. That read must then
        // settle rather than hang or reject.
        const reading = reader.read();
        await reader.cancel();
        await reading;
      },
    ],
    [
      'found to be gone',
      async (file) => {
        // The document disappears between the choice and the read, so copying fails.
        storage.documents.clear();
        await expect(file.read()).rejects.toThrow();
      },
    ],
  ])('leaves no copy once %s', async (_, use) => {
    storage.documents.set('content://cloud/document/t%C3%A9l%C3%A9.m3u', TEXT);
    const file = await (await openPlatform()).pickPlaylistFile();
    // Rules out null for the type checker too.
    expect.assert(file);
    expect(file.name).toBe('télé.m3u');
    await use(file);
    expect(copyNames()).toEqual([]);
    // Holds after a discard, a cancel or a failure as well: any use spends the file.
    await expect(file.read()).rejects.toThrow('already read');
  });

  test('is null when the user cancels', async () => {
    expect(await (await openPlatform()).pickPlaylistFile()).toBeNull();
  });

  test('left by a run that was killed is deleted at the next start', async () => {
    // Made before the platform starts, as a killed run would have left it.
    mkdirSync(copies(), { recursive: true });
    writeFileSync(join(copies(), '1f3a'), TEXT);
    await openPlatform();
    expect(copyNames()).toEqual([]);
  });
});

test('an address asked again gets its new answer, and neither lies in the cache folder', async () => {
  const { http, downloads } = (await openPlatform()).adapters;
  const texts = [];
  // The same path is served twice with different text, so a cached answer would show as a repeated
  // 'one'.
  for (const text of ['#EXTM3U one', '#EXTM3U two']) {
    texts.push(await (await http.get(standIns.serve('/tv.m3u', text))).text());
  }
  await downloads?.files.saveImage(standIns.serve('/art.jpg', 'picture', 'image/jpeg'), 'art.jpg');
  expect(texts).toEqual(['#EXTM3U one', '#EXTM3U two']);
  // The folder must not even exist, which rules out a cache entry under any name.
  expect(existsSync(join(storage.root, 'cache'))).toBe(false);
});

describe('a body that comes faster than it is read', () => {
  // 251 shares no factor with the usual block sizes: 65,536 bytes further on, the pattern has
  // moved by 25. A lost, repeated or swapped block therefore changes the comparison.
  const BODY = Buffer.from(Uint8Array.from({ length: 20_000_000 }, (_, index) => index % 251));
  const unread = () => join(storage.root, 'cache/unread');
  const filesOf = (folder: string) => (existsSync(folder) ? readdirSync(folder) : []);

  async function openBody(signal?: AbortSignal) {
    const { http } = (await openPlatform()).adapters;
    const { body } = await http.get(standIns.serve('/guide.xml', BODY), { signal });
    const reader = body?.getReader() ?? expect.unreachable();
    // Once the first chunk is here the response is open, and the rest comes in with nobody
    // reading.
    const start = (await reader.read()).value ?? expect.unreachable();
    return { reader, start };
  }

  /** But for the few megabytes that stay in memory. */
  const allHasCome = () =>
    vi.waitFor(() => {
      // While there is no file, the name is empty and the path is the folder itself. The check
      // then fails and `waitFor` tries again.
      const [name = ''] = filesOf(unread());
      expect(statSync(join(unread(), name)).size).toBeGreaterThan(BODY.length - 5_000_000);
    }, 10_000);

  async function readRest({ reader, start }: Awaited<ReturnType<typeof openBody>>): Promise<Buffer> {
    const chunks = [start];
    // The last read has no value, which ends the loop.
    for (let { value } = await reader.read(); value; { value } = await reader.read()) {
      chunks.push(value);
      // Keeps the reader slower than the sender.
      await sleep(1);
    }
    return Buffer.concat(chunks);
  }

  test('waits in a file, but for a few megabytes, and leaves none once read', async () => {
    const body = await openBody();
    await allHasCome();
    expect((await readRest(body)).equals(BODY)).toBe(true);
    expect(filesOf(unread())).toEqual([]);
  });

  // With 6,000,000 bytes the disk fills partway through the body; with 0 it takes nothing from the
  // start.
  test.each([6_000_000, 0])('is whole even when the disk fills up after %i bytes', async (freeBytes) => {
    storage.freeBytes = freeBytes;
    const body = await openBody();
    await vi.waitFor(() => expect(storage.freeBytes).toBe(0), 10_000);
    // Lets more of the body arrive after the disk is full, which is the part that could get lost.
    await sleep(200);
    expect((await readRest(body)).equals(BODY)).toBe(true);
    expect(filesOf(unread())).toEqual([]);
  });

  test('ends when its reader is told to stop, even if all of it has come', async () => {
    const caller = new AbortController();
    const { reader } = await openBody(caller.signal);
    await allHasCome();
    // The end of the body is known a moment later.
    await sleep(100);
    caller.abort();
    // The rest is already on the disk and could still be handed over, but a read after the abort
    // must reject.
    expect(await reader.read().catch(() => 'stopped')).toBe('stopped');
    expect(filesOf(unread())).toEqual([]);
  });

  test('leaves no file when it is given up, nor after the start that follows a kill', async () => {
    const { reader } = await openBody();
    await vi.waitFor(() => expect(filesOf(unread())).toHaveLength(1), 10_000);
    await reader.cancel();
    expect(filesOf(unread())).toEqual([]);

    // The cancel deleted the file but kept its folder, so this can be written straight away. The
    // next start removes both.
    writeFileSync(join(unread(), 'guide'), 'half of it');
    await openPlatform();
    expect(existsSync(unread())).toBe(false);
  });
});

test('an image that never comes is given up', async () => {
  const { downloads } = (await openPlatform()).adapters;
  // `clearTimeout` is faked as well because `fetchImage` clears the timer it has set.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const saved = downloads?.files.saveImage(standIns.mediaUrl('mp4', 'hang'), 'art.jpg');
  // `saveImage` sets its timer before it first waits, so the timer exists by now and fires at
  // exactly 20 seconds.
  vi.advanceTimersByTime(20_000);
  expect(await saved).toBe(false);
  // The file is opened only after the whole image has come, so giving up leaves nothing behind.
  expect(await downloads?.files.list()).toEqual([]);
});
