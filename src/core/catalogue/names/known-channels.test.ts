/*
 * Checks the lookups built from the table of known channels: varied spellings lead to one channel,
 * aliases resolve to its key, and a France 3 region is read out of a compact key. The table is
 * checked as well, so a new row whose spelling clashes with another row fails here.
 */
import { expect, test } from 'vitest';
import { KNOWN_CHANNELS } from '@/core/catalogue/tables/known-channels';
import { aliasesOf, lookupKnownChannel, regionalFrance3, resolveAlias } from './known-channels';

// "TF1 HD" finds nothing because the lookup does not remove tags; parseName takes them off first.
test.each([
  ['T.F.1', 'TF1'],
  ['CANAL PLUS', 'Canal+'],
  ["L'Equipe", 'L’Équipe'],
  ['E', 'E!'],
  ['L’ÉQUIPE 21', 'L’Équipe'],
  ['Histoire', 'Histoire TV'],
  ['Ciné Émotion', 'Ciné+ Émotion'],
  ['C+ SPORT', 'Canal+ Sport'],
  ['LIGUE 1+ 1', 'Ligue 1+'],
  ['Planète A&E', 'Planète+ Aventure'],
  ['Science & Vie', 'Science & Vie TV'],
  ['EURONEWS FRANÇAIS', 'Euronews'],
  ['BFM Paris Île-de-France', 'BFM Paris'],
  ['Canal', undefined],
  ['TF1 HD', undefined],
  ['constructor', undefined],
])('%s is the channel %s', (spelling, name) => {
  expect(lookupKnownChannel(spelling)?.name).toBe(name);
});

test('no spelling in the table is taken by another channel', () => {
  for (const [, name, , aliases = []] of KNOWN_CHANNELS) {
    // Aliases are looked up before keys, so an alias equal to another channel's key would hide
    // that channel.
    for (const spelling of [name, ...aliases]) expect(lookupKnownChannel(spelling)?.name).toBe(name);
  }
});

test('an alias leads to the channel key and to all the other spellings', () => {
  expect(['canal plus', 'unknown'].map(resolveAlias)).toEqual(['canal+', 'unknown']);
  expect(['BFM', 'Arte', 'Inconnue'].map(aliasesOf)).toEqual([['bfmtv', 'bfm'], [], []]);
});

// The region may not begin with a digit, which rules out "france35".
test.each([
  ['fr3corse', 'corse'],
  ['france3alpes', 'alpes'],
  ['france35', null],
  ['france3', null],
  ['france2alpes', null],
])('the France 3 region of %s is %s', (key, region) => {
  expect(regionalFrance3(key)).toBe(region);
});
