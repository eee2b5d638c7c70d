/*
 * Pins the results of folding and of the id functions, on which stored data depends.
 */
import { expect, test } from 'vitest';
import { compactKey, fold } from './fold';
import { episodeId, hash53, stableId } from './ids';

// Each row holds a text, its folded form and its compact key. "œ", "ß" and "²" survive folding,
// "+" isn't a separator, and separators alone leave nothing.
test.each([
  ['L’Équipe TV', 'l equipe tv', 'lequipetv'],
  ['Canal+ Sport', 'canal+ sport', 'canal+sport'],
  [' TF1 (HD) a_b', 'tf1 hd a b', 'tf1hdab'],
  ['Œuvre Straße ²', 'œuvre straße ²', 'œuvrestraße²'],
  ['a  b -c- d - e,.f', 'a b c d e f', 'abcdef'],
  [' - – ', '', ''],
])('"%s" folds to "%s"', (text, folded, key) => {
  expect([fold(text), compactKey(text)]).toEqual([folded, key]);
});

test('ids stay what other devices and old backups hold', () => {
  expect([hash53('a'), hash53('abc'), hash53('abc', 1)]).toEqual([
    7929297801672961, 5059922895146125, 4486759430526946,
  ]);
  // Characters of one to four UTF-8 bytes, and half a surrogate pair at the end.
  const everyWidth = 'aéb€c😀d\ud83de';
  expect([hash53(everyWidth), hash53(everyWidth.repeat(1000))]).toEqual([2626662428584329, 5065286139948568]);
  expect([stableId('ch', 'abc'), stableId('mv', 'a', 'b'), stableId('ch', '')]).toEqual([
    'ch_1dtlchkfkb1',
    'mv_2d9477aqxr3',
    'ch_wvjl67o803',
  ]);
  expect(episodeId('sr_x', 1, 12)).toBe('sr_x:s1e12');
});
