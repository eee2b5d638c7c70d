/*
 * Pins down how channels find their guide, in three steps tested apart from each other: matching
 * by id or name, merging those matches with stream guides, and telling a guide's language from its
 * programme texts. The matching cases vary one French channel against a small guide and compare
 * the method and the guide id of its link. The language cases feed short lists of made-up
 * programmes to the detector.
 */
import { expect, test } from 'vitest';
import { guideTextLanguage } from './guide-language';
import { mergeEpgLinks } from './guide-links';
import { type EpgCandidate, matchEpgChannels } from './match-channels';

/**
 * No country and no ids, so each case adds just the traits it is about.
 */
const TF1: EpgCandidate = { id: 'tf1', name: 'TF1', tvgIds: [], country: null, language: 'fr' };
/**
 * Stands in the library beside TF1, so a guide channel named M6 belongs to someone else, while one
 * named Première belongs to nobody.
 */
const M6: EpgCandidate = { ...TF1, id: 'm6', name: 'M6' };
const ABROAD = { 'tf1.be': ['TF1'], 'tf1.fr': ['TF1'] };

/**
 * The case's title, the traits that replace TF1's, the guide as ids with their display names, and
 * the expected method and id, or null for no link.
 */
type Case = [string, Partial<EpgCandidate>, Record<string, string[]>, string | null];

test.each<Case>([
  ['an id in another case', { tvgIds: ['none', 'TF1.FR'] }, { 'tf1.fr': [] }, 'tvg-id tf1.fr'],
  ['an id with another ending', { tvgIds: ['TF1.fr'] }, { 'TF1@HD': [] }, 'tvg-id-loose TF1@HD'],
  ['the country of the id as a hint', { tvgIds: ['TF1.fr@SD'] }, ABROAD, 'tvg-id-loose tf1.fr'],
  ['its own country against its id', { tvgIds: ['tf1.be'], country: 'FR' }, ABROAD, 'tvg-id-loose tf1.fr'],
  [
    'the feed of its country',
    { tvgIds: ['tf1.de@FR'], country: 'FR' },
    { 'tf1.de@FR': [] },
    'tvg-id tf1.de@FR',
  ],
  ['a British id', { tvgIds: ['TF1.uk'], country: 'GB' }, { 'tf1.uk': [] }, 'tvg-id tf1.uk'],
  ['a name in two countries', {}, ABROAD, null],
  ['a name in its own country', { country: 'FR' }, { a: ['TF1'], ...ABROAD }, 'name tf1.fr'],
  ['a name only abroad', { country: 'CH' }, ABROAD, null],
  ['a country in the display name', { country: 'FR' }, { a: ['BE: TF1'], bb: ['TF1'] }, 'name bb'],
  ['the plainest id, then the first', {}, { aaHD: ['TF1'], zz: ['TF1'], yy: ['TF1'] }, 'name yy'],
  ['another of its names', { nameKeys: ['tf1', 'laune'] }, { x: ['La Une'] }, 'name x'],
  ['an id that names another channel', { tvgIds: ['x'] }, { x: ['M6'], y: ['TF1'] }, 'name y'],
  ['an id with a name nobody has', { tvgIds: ['x'] }, { x: ['Première'] }, 'tvg-id x'],
  [
    'an id that lists give to whoever has none',
    { tvgIds: ['01TV.fr'] },
    { '01tv.fr': ['01TV'], y: ['TF1'] },
    'name y',
  ],
  ['only such an id', { tvgIds: ['01TV.fr'] }, { '01TV.fr': ['01TV'], '01TV@HD': [] }, null],
  [
    'such an id, when it is its own',
    { name: '01TV', tvgIds: ['01TV.fr'] },
    { '01TV.fr': ['01TV'] },
    'name 01TV.fr',
  ],
  ['a guide in another language', { tvgIds: ['english'] }, { english: ['TF1'] }, null],
  ['no language of its own', { tvgIds: ['english'], language: 'und' }, { english: [] }, 'tvg-id english'],
])('a channel with %s', async (_, traits, guide, expected) => {
  const guideChannels = Object.entries(guide).map(([id, displayNames]) => ({ id, displayNames }));
  const links = await matchEpgChannels([{ ...TF1, ...traits }, M6], guideChannels, {
    // Must give the same form as the candidates' own keys, since the two are compared for
    // equality: "BE: TF1" becomes "tf1" and "La Une" becomes "laune".
    nameKey: (name) => name.replace(/^\w+:| /g, '').toLowerCase(),
    nameCountry: (name) => /^(\w+):/.exec(name)?.[1] ?? null,
    guideLanguage: (id) => (id === 'english' ? 'en' : null),
  });
  // M6 is matched in the same run and may get a link of its own.
  const link = links.find(({ channelId }) => channelId === 'tf1');
  expect(link ? `${link.method} ${link.epgChannelId}` : null).toBe(expected);
});

test('a stream guide replaces every link but one by exact id', () => {
  const matched = [
    { channelId: 'a', epgChannelId: 'xmltv', method: 'name' },
    { channelId: 'b', epgChannelId: 'xmltv', method: 'tvg-id' },
  ] as const;
  // In reverse, so the expected order a, b, c can't come from the order of the streams.
  const streams = ['c', 'b', 'a'].map((channelId) => ({ channelId, epgChannelId: 'panel' }));
  expect(mergeEpgLinks(matched, streams).map((link) => Object.values(link).join(' '))).toEqual([
    'a panel stream',
    'b xmltv tvg-id',
    'c panel stream',
  ]);
});

// Each mark is one programme: F has a French description, E an English one, and ? one too short to
// tell. Three French out of four are enough, two out of three aren't.
test.each([
  ['FFFE', 'fr'],
  ['FFE', null],
  ['F??', null],
  [`${'?'.repeat(10)}FFEEEEEEEE`, 'fr'],
  // Lower case stands for films without a description: their titles are often left in English.
  [`${'?'.repeat(10)}ee`, null],
  ['eeeeeeFF', 'fr'],
])('a guide whose programmes read %s speaks %s', (languages, expected) => {
  const texts = new Map([
    ['F', 'Dans les bois avec nous'],
    ['E', 'Into the woods with you'],
  ]);
  // Programmes with a description share the title Bob, so only the description can make a
  // difference.
  const programs = [...languages].map((mark) =>
    mark === 'e'
      ? { title: 'Into the woods with you', description: null }
      : { title: 'Bob', description: texts.get(mark) ?? 'Avec Bob' },
  );
  expect(guideTextLanguage(programs)).toBe(expected);
});

// A description that merely repeats names from the title gives no language in Latin script. Where
// title and description differ in language, the description wins.
test.each([
  ['Paris Saint-Germain / Marseille', 'Paris Saint-Germain – Marseille', null],
  ['Football : Paris Saint-Germain / Leipzig', 'Paris Saint-Germain / Leipzig', null],
  ['The House by the Lake: The Night of the Hunter', 'Une femme part dans la nuit.', 'fr'],
  ['La Nuit des dauphins dans les eaux du Sud', 'The story of a man and his dog.', 'en'],
  ['Football : Ligue des champions', 'Paris Saint-Germain / Leipzig', null],
  ['ريال مدريد VS بايرن ميونخ', 'ريال مدريد VS بايرن ميونخ', 'ar'],
])('the description alone tells the language of “%s”: “%s”', (title, description, expected) => {
  // Repeated because one telling programme among three gives null, as "F??" shows above.
  expect(guideTextLanguage(Array(3).fill({ title, description }))).toBe(expected);
});
