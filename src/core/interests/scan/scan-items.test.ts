/*
 * Runs whole scans over small hand-made guides, from grouping to matching to order, and checks
 * which airings end up in one item. Most expectations are group keys followed by channel ids, so
 * they show both why airings were joined and in what order their channels come. Times are minutes
 * from zero, and a key holds its start in milliseconds: minute 25 gives 1500000.
 */
import { channelRow } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { createInterest } from '@/core/interests/rules/create-interest';
import type { Channel } from '@/core/store';
import type { Airing } from './airings';
import { MatchMemo } from './match-memo';
import { type ScanItem, scanItems } from './scan-items';
import { showNameOf } from './show-name';

const THALASSA = createInterest({ kind: 'show', label: 'Thalassa' }, 0);

/**
 * Lasts an hour unless the caller overrides the end. The extra fields go to the channel, not to
 * the programme, which is how a test sets a language or an adult channel.
 */
function airing(channelId: string, title: string, startMin: number, fields: Partial<Channel> = {}): Airing {
  const channel = {
    ...channelRow(channelId),
    epgChannelId: channelId,
    epgMatch: null,
    firstSeenAt: null,
    ...fields,
  };
  const start = startMin * MINUTE_MS;
  return { channelId, title, start, end: start + 60 * MINUTE_MS, category: null, description: null, channel };
}

const summary = (items: ScanItem[]) =>
  items.map(({ key, members }) => [key, ...members.map(({ channelId }) => channelId)]);

// A separator needs spaces around it, so "Koh-Lanta" stays whole, and at least three characters
// before it, so "C8" isn't taken for a show. "saisons" with no number after it is no episode
// marker.
test.each([
  ['Thalassa (rediffusion) - La mer d’Iroise', 'Thalassa'],
  ['Thalassa : la mer', 'Thalassa'],
  ['C8 - Le grand direct', 'C8 - Le grand direct'],
  ['Koh-Lanta, Épisode 4 et fin', 'Koh-Lanta'],
  ['Engrenages S02 E03 La piste', 'Engrenages'],
  ['Le Quiz #12', 'Le Quiz'],
  ['Les 4 saisons', 'Les 4 saisons'],
  ['[Inédit]', ''],
  ['Quotidien ᴺᵉʷ : les invités ᴸᶦᵛᵉ', 'Quotidien'],
  ['ᴸᶦᵛᵉ : Quotidien S03 E07', 'Quotidien'],
  ['Quotidien - ᴺᵉʷ (inédit)', 'Quotidien'],
  ['S.W.A.T. ᴺᵉʷ', 'S.W.A.T.'],
])('"%s" is the show "%s"', (title, name) => {
  expect(showNameOf(title)).toBe(name);
});

test('a show starting together on several channels is one item, and so is a match', async () => {
  // The airing at minute 25 is too far from the run's start at 0, though only 10 minutes after the
  // one at 15. The empty airing is dropped, and the English one forms a group without a preferred
  // language, which gives no item.
  const airings = [
    airing('late', 'Thalassa', 25),
    airing('swiss', 'Thalassa - La mer', 0, { language: 'de' }),
    airing('french', 'Thalassa (inédit)', 15),
    airing('french', 'Thalassa', 18),
    { ...airing('empty', 'Thalassa', 5), end: 5 * MINUTE_MS },
    airing('english', 'Thalassa', 200, { language: 'en' }),
    airing('one', 'Ligue 1 : PSG - OM', 100),
    airing('two', 'Football : Paris SG / Marseille', 105),
  ];
  const items = await scanItems([THALASSA, createInterest({ kind: 'team', label: 'OM' }, 0)], airings, [
    'fr',
    'de',
  ]);
  expect(summary(items)).toEqual([
    ['football:psg|football:om@6000000', 'one', 'two'],
    ['p:thalassa@0', 'french', 'swiss'],
    ['p:thalassa@1500000', 'late'],
  ]);
  // The title is that of the earliest airing, while the end is the latest among members: 15 + 60 =
  // 75. The second airing on "french", at 18, isn't a member and so doesn't stretch it to 78.
  expect(items[1]).toMatchObject({ title: 'Thalassa - La mer', end: 75 * MINUTE_MS });
});

// Keys with "p:" come from the grouping by name, the others from sport events. Here the name is
// the pair of sides, so two matches that start together under "Ligue 1" don't merge.
test('two matches shown at once stay apart when they are reruns, or known by their category alone', async () => {
  const airings = [
    airing('live', 'Ligue 1 : Lens - Lille', 0),
    airing('live', 'Ligue 1 : PSG - OM', 100),
    airing('one', 'Ligue 1 : Lens - Lille', 300),
    airing('two', 'Ligue 1 : PSG - OM', 300),
    { ...airing('one', 'France - Italie', 500), category: 'Rugby' },
    { ...airing('two', 'France - Serbie', 500), category: 'Basket' },
  ];
  // One followed side from each pair of simultaneous matches: had they merged, the item would list
  // the channel of the other match too.
  const teams = ['Lens', 'Serbie'].map((label) => createInterest({ kind: 'team', label }, 0));
  expect(summary(await scanItems(teams, airings, []))).toEqual([
    ['football:lens|football:lille@0', 'live'],
    ['p:football:lens|football:lille@18000000', 'one'],
    ['p:france|serbie@30000000', 'two'],
  ]);
});

test('two tournaments shown at once under the name of their sport stay apart', async () => {
  // "Tennis" alone is only a kind of programme, so the key takes in what follows it. "1er tour" is
  // cut off as a subtitle, which lets the third airing join the second.
  const airings = [
    airing('one', 'Tennis : Wimbledon', 0),
    airing('two', 'Tennis : Roland-Garros', 5),
    airing('three', 'Tennis : Roland-Garros - 1er tour', 10),
  ];
  const followed = createInterest({ kind: 'competition', label: 'Roland-Garros' }, 0);
  expect(summary(await scanItems([followed], airings, []))).toEqual([
    ['p:tennis roland garros@300000', 'two', 'three'],
  ]);
});

test('of the matches that only their descriptions tell apart, the followed one is found on its channels', async () => {
  const shown = (channelId: string, description: string) => ({
    ...airing(channelId, 'Football : Ligue 1', 0),
    description,
  });
  // The key uses the first match of a description. "Nice / Metz" comes second on "three", so that
  // channel still joins "two".
  const airings = [
    shown('one', 'Lens / Lille'),
    shown('two', 'PSG / OM'),
    shown('three', 'PSG / OM. À suivre : Nice / Metz'),
  ];
  const items = await scanItems([createInterest({ kind: 'team', label: 'OM' }, 0)], airings, []);
  expect(items.map(({ members }) => members.map(({ channelId }) => channelId))).toEqual([['two', 'three']]);
});

// The "#adult" in the key keeps the two groups apart despite the same title and start. With no
// adult interest, the second group has nothing to match and gives no item.
test('what airs on an adult channel stays apart, and only serves adult interests', async () => {
  const airings = [airing('plain', 'Thalassa', 0), airing('night', 'Thalassa', 0, { adult: true })];
  expect(summary(await scanItems([THALASSA], airings, []))).toEqual([['p:thalassa@0', 'plain']]);
  expect(
    await scanItems([THALASSA, createInterest({ kind: 'genre', label: 'Sensuel' }, 0)], airings, []),
  ).toMatchObject([
    { adult: false },
    { key: 'p:thalassa#adult@0', adult: true, interest: { label: 'Sensuel' } },
  ]);
});

test('a later scan notices a changed description, and a changed interest', async () => {
  // Shared by all four scans. Without it, each scan would start with an empty memo and the test
  // would prove nothing about remembering.
  const memo = new MatchMemo();
  const countFound = async (description: string, terms: string[]) => {
    const airings = [{ ...airing('one', 'Magazine', 0), description }];
    const followed = createInterest({ kind: 'keyword', label: 'mot', terms }, 0);
    return (await scanItems([followed], airings, [], { memo })).length;
  };
  // The second call has a new text, hence a new key in the memo. The third repeats it and gets the
  // same answer. The fourth changes the terms, which makes the memo forget everything.
  const counts = [
    await countFound('La terre', ['mer']),
    await countFound('La mer', ['mer']),
    await countFound('La mer', ['mer']),
    await countFound('La mer', ['ciel']),
  ];
  expect(counts).toEqual([0, 1, 1, 0]);
});
