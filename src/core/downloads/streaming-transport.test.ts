/*
 * Runs the streaming transport against scripted answers and a file kept in a string. The transfer
 * helper starts with the first 1000 bytes on disk, hands out one answer per request, and returns
 * the result along with the file, the ranges asked for and the last request sent. The tests cover
 * resuming, starting over, refusals, broken bodies, aborts and a failing disk.
 */
import { expect, test } from 'vitest';
import type { FileWriter, TransportRequest } from './download-adapters';
import { createStreamingTransport } from './streaming-transport';

/**
 * The running numbers make a misplaced part visible when files are compared. The text is plain
 * ASCII, so its 168,890 characters are also its size in bytes.
 */
const FILM = Array.from({ length: 30_000 }, (_, index) => `${index},`).join('');
const SIZE = FILM.length;
const BEGINNING = FILM.slice(0, 1000);

const whole = () => answer(200, { 'content-length': `${SIZE}` }, FILM);
/**
 * The capital letters and the double space check that the header is read leniently.
 */
const from = (start: number, total: number | '*' = SIZE) =>
  answer(206, { 'content-range': `BYTES  ${start}-${SIZE - 1}/${total}` }, FILM.slice(start));
const beyondEnd = (total: number) => answer(416, { 'content-range': `bytes */${total}` }, 'Not satisfiable');

function answer(status: number, headers: Record<string, string> = {}, body = ''): Response {
  return new Response(body ? new TextEncoder().encode(body) : null, { status, headers });
}

/**
 * The request and the faults are spread last, so a test replaces just the fields it cares about.
 */
async function transfer(
  answers: Response[],
  request: Partial<TransportRequest> = {},
  faults: Partial<FileWriter> = {},
) {
  let file = BEGINNING;
  const ranges: (string | undefined)[] = [];
  let sent: unknown;
  const transport = createStreamingTransport({
    async fetch(url, { headers }) {
      sent = { url, headers };
      // The push returns the new length, so the first request gets answer 0. Once the answers run
      // out the fetch rejects, which is how an empty list plays a lost connection.
      return answers[ranges.push(headers.Range) - 1] ?? Promise.reject(new TypeError('No connection'));
    },
    sink: {
      async open(_, mode) {
        if (mode === 'truncate') file = '';
        const write = async (bytes: Uint8Array) => {
          file += new TextDecoder().decode(bytes);
        };
        return { write, close: async () => {}, ...faults };
      },
    },
  });
  const { signal } = new AbortController();
  const usual = {
    url: 'http://tv.example/1.mkv',
    headers: null,
    path: 'film',
    resumeFrom: file.length,
    signal,
  };
  const result = await transport.run({ ...usual, onProgress() {}, ...request });
  return { result, file, ranges, sent };
}

// A second request carries no range, because the first answer showed that the file has to start
// over. That is why the expected ranges are cut to the number of answers.
test.each([
  ['goes on where it stopped', [from(1000)]],
  ['goes on without a known size', [from(1000, '*')]],
  ['starts over when the range is ignored', [whole()]],
  ['starts over when sent from the first byte', [from(0)]],
  ['asks again when sent another part', [from(500), whole()]],
  ['asks again when sent a part without its place', [answer(206, {}, FILM.slice(1000)), whole()]],
  ['asks again when the file no longer fits', [beyondEnd(900), from(0)]],
])('a download %s', async (_, answers) => {
  const { result, file, ranges } = await transfer(answers);
  expect(result).toEqual({ outcome: 'complete', bytesDone: SIZE, bytesTotal: SIZE });
  // Compared as a boolean, so a failure doesn't print two long texts.
  expect(file === FILM).toBe(true);
  expect(ranges).toEqual(['bytes=1000-', undefined].slice(0, answers.length));
});

// These cases end before the file is opened, so even an answer that would have replaced the file
// leaves the old bytes in place. In the size case the declared 99,999 bytes count, not the longer
// body.
test.each([
  ['a file that is whole already', [beyondEnd(1000)], { outcome: 'complete', bytesTotal: 1000 }],
  ['no connection', [], { failure: 'network', bytesDone: 1000 }],
  ['a 404', [answer(404)], { failure: 'unavailable' }],
  ['a 503', [answer(503)], { failure: 'network' }],
  [
    'a web page',
    [answer(200, { 'content-type': 'Text/HTML; charset=utf-8' }, FILM)],
    { failure: 'unavailable' },
  ],
  ['too small a film', [answer(200, { 'content-length': '99999' }, FILM)], { failure: 'unavailable' }],
  ['the wrong part twice', [from(500), from(500)], { failure: 'network' }],
])('%s leaves the file as it was', async (_, answers, expected) => {
  expect(await transfer(answers)).toMatchObject({ result: expected, file: BEGINNING });
});

test('a refused admission, asked for what remains, writes nothing and hangs up', async () => {
  const rest = from(1000);
  // Another number than the bytes still to come would be let through and written, so the refusal
  // also proves the argument.
  const admit = async (remaining: number | null) => (remaining === SIZE - 1000 ? 'quota' : null);
  expect(await transfer([rest], { admit })).toMatchObject({ result: { failure: 'quota' }, file: BEGINNING });
  expect(rest.bodyUsed).toBe(true);
});

test('a body that ends short fails, and keeps what came', async () => {
  // The range promises one byte more than the body holds: 168,890 of 168,891 arrive.
  const { result } = await transfer([from(1000, SIZE + 1)]);
  expect(result).toEqual({ outcome: 'failed', failure: 'network', bytesDone: SIZE, bytesTotal: SIZE + 1 });
});

test('a part that hides the total is measured against the total known before', async () => {
  // Without the known total, the end of the body would pass for the end of the file and the result
  // would be complete.
  const { result } = await transfer([from(1000, '*')], { knownTotal: SIZE + 1 });
  expect(result).toMatchObject({ outcome: 'failed', failure: 'network', bytesTotal: SIZE + 1 });
});

test('an account that stands in the address goes along as a header', async () => {
  const { sent } = await transfer([from(1000)], {
    url: 'http://ana:1@tv.example/1.mkv',
    headers: { A: 'b' },
  });
  const headers = { A: 'b', authorization: `Basic ${btoa('ana:1')}`, Range: 'bytes=1000-' };
  expect(sent).toEqual({ url: 'http://tv.example/1.mkv', headers });
});

test('a stopped transfer is not a failure', async () => {
  const stop = new AbortController();
  // The scripted body doesn't listen to the signal and runs to its end, so this also shows that an
  // abort outweighs a full set of bytes.
  const { result } = await transfer([whole()], { signal: stop.signal, onProgress: () => stop.abort() });
  expect(result.outcome).toBe('aborted');
});

test.each(['write', 'close'])('a file that fails to %s is a lack of space', async (operation) => {
  const { result } = await transfer(
    [whole()],
    {},
    { [operation]: () => Promise.reject(new Error('Disk full')) },
  );
  expect(result).toMatchObject({ outcome: 'failed', failure: 'space' });
});

test('small chunks are gathered into large writes, and what came before a break is kept', async () => {
  // Each chunk is filled with its index, modulo 256, so lost or swapped chunks show in the
  // comparison.
  const chunks = Array.from({ length: 300 }, (_, index) => Buffer.alloc(8000, index));
  const coming = [...chunks];
  const body = new ReadableStream(
    {
      // With no read-ahead, the error comes after the last chunk has been taken. A stream that
      // fails drops the chunks still waiting in its queue.
      pull: (line) => (coming.length > 0 ? line.enqueue(coming.shift()) : line.error(new Error('reset'))),
    },
    { highWaterMark: 0 },
  );
  const writes: Uint8Array[] = [];
  const { result } = await transfer(
    [new Response(body)],
    {},
    { write: async (bytes) => void writes.push(bytes) },
  );
  expect(result).toMatchObject({ failure: 'network', bytesDone: 2_400_000 });
  // Four writes stand for 300 chunks, and the last bytes arrive although the body broke.
  expect([writes.length, Buffer.concat(writes).equals(Buffer.concat(chunks))]).toEqual([4, true]);
});
