/*
 * Checks that a guide's bytes become the same text however they are cut into chunks, whether plain
 * or gzipped, in UTF-8, Windows-1252 or a mix. Unusable input must fail with a fitting message.
 * All cases go through one helper that pushes the chunks in order and then ends the decoder.
 */
import { gzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { GuideDecoder } from './guide-decoder';

/**
 * Has characters of two and four bytes and a root in capitals, so small chunks cut within
 * characters.
 */
const GUIDE = `<?xml version="1.0"?><TV date="">${'<title>Télé 😀</title>'.repeat(400)}</TV>`;
/**
 * The expected text is GUIDE itself, so the byte order mark must be gone.
 */
const WITH_MARK = Buffer.from(`\ufeff${GUIDE}`);

function decode(bytes: Uint8Array, chunkSize = 65_536): string {
  const decoder = new GuideDecoder();
  const slices: string[] = [];
  for (let from = 0; from < bytes.length; from += chunkSize) {
    slices.push(...decoder.push(bytes.subarray(from, from + chunkSize)));
  }
  // What the decoder still holds comes out at the end, so leaving out this call could lose text.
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

// Writing as latin1 turns each character code into one byte, so \x92 is a raw byte, which
// Windows-1252 reads as ’.
test.each([
  [
    'Windows-1252, whatever it declares',
    Buffer.from('<?xml encoding="utf-8"?><tv><title>Cin\xe9ma : l\x92\xc9t\xe9</title></tv>', 'latin1'),
    '<title>Cinéma : l’Été</title>',
  ],
  [
    'Windows-1252 with a no-break space behind a capital',
    Buffer.from('<tv><title>SANTÉ\u00a0: LE DÉBAT</title></tv>', 'latin1'),
    '<title>SANTÉ\u00a0: LE DÉBAT</title>',
  ],
  [
    'both encodings in one line',
    Buffer.concat([
      Buffer.from('<tv><title>Télé</title>'),
      Buffer.from('<title>\xc9t\xe9</title>', 'latin1'),
    ]),
    '<title>Télé</title><title>Été</title>',
  ],
  [
    'a description cut within a character',
    Buffer.concat([Buffer.from('<tv><desc>Un été à la m'), Buffer.from([0xc3]), Buffer.from('</desc>')]),
    '<desc>Un été à la m\ufffd</desc>',
  ],
])('%s is read wherever the bytes are cut', (_, bytes, text) => {
  for (const chunkSize of [1, 3, 7, 65_536]) expect(decode(bytes, chunkSize)).toContain(text);
});

test('no character is cut in a text that is longer than the slices', () => {
  // The three characters take 2 + 3 + 4 = 9 bytes, so the text has 81,004 bytes and exceeds even
  // the larger chunk size.
  const text = `<tv>${'é€😀'.repeat(9000)}`;
  for (const chunkSize of [997, 65_536]) expect(decode(Buffer.from(text), chunkSize)).toBe(text);
});

test.each([
  ['nothing', Buffer.alloc(0), 'Not an XMLTV document'],
  ['the gzip mark alone', Buffer.from([0x1f, 0x8b]), 'Not an XMLTV document'],
  ['another root', Buffer.from('<tvguide></tvguide>'), 'Not an XMLTV document'],
  ['a root that comes late', Buffer.from(`${' '.repeat(4096)}<tv>`), 'Not an XMLTV document'],
  ['half a gzip', gzipSync(GUIDE).subarray(0, 60), 'Corrupted gzip guide'],
  ['a gzip that unfolds a thousandfold', gzipSync(Buffer.alloc(60_000_000, '<tv>')), 'Guide too large'],
])('%s is refused', (_, bytes, message) => {
  // The error may come from a push or from the end, as the helper calls both.
  expect(() => decode(bytes)).toThrow(expect.objectContaining({ kind: 'epg-unavailable', message }));
});
