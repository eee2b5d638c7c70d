/*
 * Checks the pure helpers on what users type and what a damaged store may hold: room codes and
 * links, nicknames, player ids and the room list. No service or store is involved.
 */
import { expect, test } from 'vitest';
import { cleanNickname, isPlayerId, newPlayerId } from './identity';
import {
  buildInviteUrl,
  buildRoomUrl,
  formatRoomCode,
  normalizeRoomCode,
  parseInviteUrl,
  parseRoomUrl,
} from './room-codes';
import { currentRooms, withRoom } from './rooms';

// Spaces, dashes and case are forgiven; a wrong length, or a character outside the alphabet such
// as 0 or I, is not.
test.each([
  [' a-b-c 2-3-4 ', 'ABC234'],
  [formatRoomCode('ABC234'), 'ABC234'],
  ['ABC23', null],
  ['ABC2345', null],
  ['ABC230', null],
  ['abi234', null],
])('the typed code %j is %j', (typed, code) => {
  expect(normalizeRoomCode(typed)).toBe(code);
});

// Room links must match exactly, with no space before and no extra parameter. Invite links allow
// surrounding spaces and a final slash, but require https and /j/ right after the host.
test.each([
  [buildRoomUrl('ABC234'), 'ABC234'],
  ['ivro://pronostics?salon=abc-234', 'ABC234'],
  [' ivro://pronostics?salon=ABC234', null],
  ['ivro://pronostics?salon=ABC234&x=2', null],
  [buildInviteUrl('https://ivro.example///', 'ABC234'), 'ABC234'],
  [' https://ivro.example/j/abc234/ ', 'ABC234'],
  ['http://ivro.example/j/ABC234', null],
  ['https://ivro.example/a/j/ABC234', null],
  ['https://ivro.example/j/ABC234?a', null],
])('the link %j carries %j', (link, code) => {
  expect(parseRoomUrl(link) ?? parseInviteUrl(link)).toBe(code);
});

// The limit is 20 characters, applied before the last trim: 19 letters, a space and more are cut
// after the space, leaving 19. An emoji counts as one character although it takes two UTF-16
// units.
test.each([
  [' \t\u200b ', null],
  ['  Jean \u00a0 Luc ', 'Jean Luc'],
  ['Jean\tLuc', 'JeanLuc'],
  [`${'a'.repeat(19)} bcdef`, 'a'.repeat(19)],
  ['🎯'.repeat(21), '🎯'.repeat(20)],
])('the nickname %j is %j', (typed, nickname) => {
  expect(cleanNickname(typed)).toBe(nickname);
});

test('a player id is 32 lower-case hexadecimal digits', () => {
  expect([newPlayerId(), 'A'.repeat(32), 'a'.repeat(31), 'a'.repeat(33)].map(isPlayerId)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

// At time 10 a room expiring at 10 is already over and one expiring at 11 is current. An empty
// nickname is accepted, the code is normalized and unknown fields are dropped.
test('stored rooms that are damaged or expired are hidden', () => {
  const room = { code: 'abc-234', nickname: '', expiresAt: 11, extra: 1 };
  const stored = [
    null,
    { ...room, code: 'ABC230' },
    { ...room, nickname: null },
    { ...room, expiresAt: '11' },
    { ...room, expiresAt: 10 },
    room,
  ];
  expect(currentRooms(stored, 10)).toEqual([{ code: 'ABC234', nickname: '', expiresAt: 11 }]);
});

// Single letters stand for codes. Entering Z pushes out H, the last of eight; entering C again
// moves it to the front without a duplicate.
test('the room last entered heads a list of at most eight', () => {
  const room = (code: string) => ({ code, nickname: 'Léa', expiresAt: 1 });
  const codesWith = (code: string) =>
    withRoom([...'ABCDEFGH'].map(room), room(code))
      .map((each) => each.code)
      .join('');
  expect([codesWith('Z'), codesWith('C')]).toEqual(['ZABCDEFG', 'CABDEFGH']);
});
