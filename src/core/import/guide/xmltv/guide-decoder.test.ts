import { gzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { GuideDecoder } from './guide-decoder';

const GUIDE = `<?xml version="1.0"?><TV date="">${'<title>Télé 😀</title>'.repeat(400)}</TV>`;
const WITH_MARK = Buffer.from(`\ufeff${GUIDE}`);

function decode(bytes: Uint8Array, chunkSize = 65_536): string {
  const decoder = new GuideDecoder();
  const slices: string[] = [];
  for (let from = 0; from < bytes.length; from += chunkSize) {
    slices.push(...decoder.push(bytes.subarray(from, from + chunkSize)));
  }
  return [...slices, ...decoder.end()].join('');
}

test.each([
  ['plain', WITH_MARK],
  ['gzip', gzipSync(WITH_MARK)],
  [
    'gzip in two members',
    Buffer.concat([gzipSync(WITH_MARK.subarray(0, 99)), gzipSync(WITH_MARK.subarray(99))]),
  ],
])('a %s guide gives its text wherever the bytes are cut', (_, bytes) => {
  for (const chunkSize of [1, 2, 3, 7, 64, 65_536]) expect(decode(bytes, chunkSize)).toBe(GUIDE);
});

test.each([
  ['nothing', Buffer.alloc(0), 'Not an XMLTV document'],
  ['the gzip mark alone', Buffer.from([0x1f, 0x8b]), 'Not an XMLTV document'],
  ['another root', Buffer.from('<tvguide></tvguide>'), 'Not an XMLTV document'],
  ['a root that comes late', Buffer.from(`${' '.repeat(4096)}<tv>`), 'Not an XMLTV document'],
  ['half a gzip', gzipSync(GUIDE).subarray(0, 60), 'Corrupted gzip guide'],
  ['a gzip that unfolds a thousandfold', gzipSync(Buffer.alloc(60_000_000, '<tv>')), 'Guide too large'],
])('%s is refused', (_, bytes, message) => {
  expect(() => decode(bytes)).toThrow(expect.objectContaining({ kind: 'epg-unavailable', message }));
});
