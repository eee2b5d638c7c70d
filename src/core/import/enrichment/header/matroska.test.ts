/*
 * Checks the Matroska parser against one encoded clip and against files built element by element.
 * The built files cover the defaults of absent fields, input that isn't Matroska, and files that
 * are cut or damaged. Throughout, what was read before the trouble must survive, and `complete`
 * must be true only when more bytes could add nothing.
 */
import { readFileSync } from 'node:fs';
import {
  EBML_HEADER,
  element,
  fileSpeaking,
  language,
  matroska,
  padding,
  track,
  tracks,
} from '@test/support/matroska';
import { expect, test } from 'vitest';
import { hash53 } from '@/core/base';
import { parseMatroskaTracks } from './matroska';

const SEGMENT = 0x18538067;
/**
 * An eight-byte size of 2^56 - 2, one below the all-ones pattern that EBML reserves for an unknown
 * size.
 */
const HUGE_SIZE = [0x01, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xfe];
const TWO_TRACKS = fileSpeaking('fre', 'eng');

test('reads the tracks of a file made by a real encoder', () => {
  const parsed = parseMatroskaTracks(readFileSync('test/media/clip.mkv'));
  expect(parsed).toMatchObject({ audio: [{ language: 'fr' }, { language: 'en' }], complete: true });
});

test('reads every field of a track, with the format’s defaults', () => {
  // The number's bytes 1 and 2 read as 1 * 256 + 2 = 258, the codec loses its trailing zeros, and
  // `fr-CA` wins over `eng`.
  const full = track(
    17,
    element(0xd7, [[1, 2]]),
    element(0x86, ['S_TEXT/UTF8\0\0']),
    element(0x536e, ['Forcés']),
    element(0x88, [[0]]),
    element(0x55aa, [[1]]),
    element(0x22b59d, ['fr-CA']),
    language('eng'),
  );
  // What a track with nothing but a type gives. Its absent language counts as English, whereas an
  // explicit `und` gives null.
  const bare = { number: 0, codecId: '', name: null, isDefault: true, isForced: false };
  expect(
    parseMatroskaTracks(matroska(padding(9), tracks(track(1), track(2), track(2, language('und')), full))),
  ).toEqual({
    audio: [
      { ...bare, language: 'en' },
      { ...bare, language: null },
    ],
    subtitles: [
      {
        number: 258,
        codecId: 'S_TEXT/UTF8',
        name: 'Forcés',
        language: 'fr',
        isDefault: false,
        isForced: true,
      },
    ],
    complete: true,
  });
});

test.each([
  ['no bytes', Buffer.alloc(0)],
  ['an MP4 file', Buffer.from('\0\0\0 ftypisom')],
  ['a transport stream', Buffer.from([0x47, 0x40, 0x11, 0x10, 0x00])],
  ['a header of unknown size', element(0x1a45dfa3, [], [0xff])],
])('%s is not Matroska', (_, bytes) => {
  expect(parseMatroskaTracks(bytes)).toBeNull();
});

// The last two columns are the audio languages found and `complete`. The oversized name is dropped
// alone: its track entry still ends where the list does, so the result is complete.
test.each([
  ['cut inside its header', EBML_HEADER.subarray(0, -1), [], false],
  ['cut inside its last track', TWO_TRACKS.subarray(0, -1), ['fr'], false],
  [
    'with a cluster of unknown size first',
    matroska(element(0x1f43b675, [], [0xff]), tracks(track(2))),
    [],
    false,
  ],
  [
    'with a whole segment and no track list',
    Buffer.concat([EBML_HEADER, element(SEGMENT, [padding(3)])]),
    [],
    true,
  ],
  ['with a damaged segment', Buffer.concat([EBML_HEADER, element(SEGMENT, [[0, 0]])]), [], false],
  [
    'with a name larger than any memory',
    matroska(tracks(track(2, language('ger'), element(0x536e, [], HUGE_SIZE)))),
    ['de'],
    true,
  ],
])('a file %s gives what can be read', (_, bytes, languages, complete) => {
  expect(parseMatroskaTracks(bytes)).toMatchObject({
    audio: languages.map((code) => ({ language: code })),
    complete,
  });
});

test('no cut makes the track list look complete, and no damage throws', () => {
  // Stops one byte short of the whole file, the only length at which the list may be complete.
  for (let length = 0; length < TWO_TRACKS.length; length++) {
    expect(parseMatroskaTracks(TWO_TRACKS.subarray(0, length))?.complete).not.toBe(true);
  }
  for (let round = 0; round < 5000; round++) {
    // A fresh copy, as the damage would otherwise pile up from round to round. Hashing the round
    // number makes a failing round repeatable.
    const bytes = Buffer.from(TWO_TRACKS);
    for (const seed of [1, 2, 3])
      bytes[hash53(`${round}`, seed) % bytes.length] = hash53(`${round}`, -seed) % 256;
    expect(parseMatroskaTracks(bytes)?.audio.length ?? 0).toBeLessThanOrEqual(3);
  }
});
