/*
 * Pins down what classification makes of playlist entries, from single names up to whole generated
 * playlists. The tables send one entry at a time through `normalizeEntry`, while the group cases
 * need `normalizeAll`, because there an entry's neighbours can settle its language. The tests on
 * two sources check that different spellings meet in the same canonical key, which is what lets
 * `rankVariants` order them as variants of one channel. The last test follows a classification
 * into the readable form that `explain` gives.
 */
import { Content, playlistParts } from '@test/stand-ins';
import { describe, expect, test } from 'vitest';
import { DEFAULT_PREFERENCES } from '@/core/base';
import { playlistToSnapshot, type RawEntry } from '@/core/sources';
import { MIN_LANGUAGE_CONFIDENCE } from './classification/language';
import { explain } from './explain';
import { normalizeAll, normalizeEntry } from './normalize';
import { rankVariants } from './variants/rank-variants';

/**
 * Starts from a live entry that says nothing beyond its name, so a case spells out only the fields
 * that bear on it. `fields` is spread last and can therefore replace any default, `kind` included.
 * The key equals the name, which lets the ranking test compare variant ids with names.
 */
function entry(name: string, fields: Partial<RawEntry> = {}): RawEntry {
  return {
    key: name,
    kind: 'live',
    name,
    group: null,
    locator: 'http://tv.example/1.ts',
    logoUrl: null,
    tvgId: null,
    tvgName: null,
    language: null,
    country: null,
    channelNumber: null,
    extra: {},
    ...fields,
  };
}

// Neighbouring rows often differ in one respect to show what tips the result. "Nuit" in the group
// "Érotique" is not adult as a channel but is as a film. "xXx : Reactivated" keeps its title,
// while in "XXX : Soirée" the same letters are a marker and leave the name. A release of
// "0000-00-00" gives no year, so the key ends after the title.
test.each<[string, Partial<RawEntry>, object]>([
  [
    'TF1 HD',
    { group: 'FR | Généralistes' },
    { canonicalKey: 'ch:fr:tf1', popularity: 1, category: { confidence: 0.94 }, country: 'FR', meta: null },
  ],
  ['123', { tvgName: 'Canal 123' }, { displayName: 'Canal 123', name: { rawName: '123' } }],
  ['BE | 45', { tvgName: '45', tvgId: 'Tipik.be' }, { canonicalKey: 'ch:fr:tipik', country: 'BE' }],
  ['F3 Alpes', {}, { canonicalKey: 'ch:und:france3alpes', category: { category: 'regions' } }],
  ['RTI 1', { group: 'AFRIQUE' }, { category: { category: 'afrique' }, country: null, popularity: 1000 }],
  ['Nuit', { group: 'Érotique' }, { adult: false }],
  ['Nuit', { group: 'Érotique', kind: 'movie' }, { adult: true, meta: { genres: ['Adultes'] } }],
  ['Nuit', { kind: 'series', extra: { genre: 'Adulte' } }, { adult: true }],
  ['Young Adult (2011)', { kind: 'movie' }, { adult: false }],
  ['US| ADULT SWIM', { group: 'Adult Swim' }, { adult: false }],
  ['xXx : Reactivated (2017)', { kind: 'movie' }, { adult: false, displayName: 'xXx : Reactivated' }],
  ['XXX : Soirée (2017)', { kind: 'movie' }, { adult: true, displayName: 'Soirée' }],
  ['xXx Soirée (2017)', { kind: 'movie' }, { adult: true }],
  ['xXx HD', {}, { adult: true }],
  [
    'FR | Inception (2020) MULTI 1080p',
    { kind: 'movie' },
    { canonicalKey: 'mv:inception:2020', quality: 'FHD' },
  ],
  [
    '4K-FR - Dark S02E05',
    { kind: 'series-episode' },
    { canonicalKey: 'sr:dark', quality: '4K', language: { language: 'fr' } },
  ],
  ['Inception', { kind: 'movie', extra: { release: '2020-07-21' } }, { canonicalKey: 'mv:inception:2020' }],
  [
    'Inception',
    { kind: 'movie', extra: { release: '0000-00-00' } },
    { canonicalKey: 'mv:inception', year: null },
  ],
  [
    'Roma',
    { kind: 'movie', group: 'Drames et Thrillers VOSTFR', extra: { genre: 'Action, Thriller' } },
    { audioVersion: 'VOSTFR', meta: { genres: ['Thriller', 'Action'] } },
  ],
  ['Roma SPANISH', { kind: 'movie' }, { displayName: 'Roma', language: { language: 'es' }, country: null }],
  ['Boomerang', { kind: 'movie' }, { popularity: 1000, language: { language: 'und' } }],
  ['Au secours ! High and Low', { kind: 'movie' }, { backup: false, quality: null }],
  ['Dark (2017)', { kind: 'series' }, { canonicalKey: 'sr:dark', year: 2017, episode: null }],
  [
    'Dark S02E05 HEVC',
    { kind: 'series-episode' },
    { canonicalKey: 'sr:dark', episode: { season: 2, episode: 5 }, codec: 'HEVC' },
  ],
  ['Dark', { kind: 'series-episode' }, { canonicalKey: 'sr:dark', episode: null }],
  ['EN - South Park S03 E06 - Porno Star', { kind: 'series-episode' }, { adult: false }],
  ['How_I_Met_Your_Mother_3x06_-_Porno_Star', { kind: 'series-episode' }, { adult: false }],
  ['Soirée Porno - S01E01 - Pilote', { kind: 'series-episode' }, { adult: true }],
  ['Soirée S01 - E01 XXX - Pilote', { kind: 'series-episode' }, { adult: true }],
  ['Soirée - Porno Star', { kind: 'series-episode' }, { adult: true }],
])('classifies "%s" with %j', (name, fields, expected) => {
  // `toMatchObject` compares only the properties a row lists, nested ones too, so a row says
  // nothing about the others.
  expect(normalizeEntry(entry(name, fields))).toMatchObject(expected);
});

// The country table gives `CA` English and French, and `BE` French and Dutch, so the prefix alone
// does not settle the language and the rest of the name has to. The last row is the counterpart:
// `IT` lists Italian alone, and the channel stays Italian.
test.each([
  ['CA: RADIO-CANADA HD', 'ICI Radio-Canada Télé', 'fr'],
  ['CA - ICI RADIO-CANADA TELE MONTREAL', 'ICI Radio-Canada Télé', 'fr'],
  ['CA| TVA MONTREAL', 'TVA', 'fr'],
  ['CA: TELE QUEBEC FHD', 'Télé-Québec', 'fr'],
  ['CA: RDI', 'ICI RDI', 'fr'],
  ['CA-FR| TVA HD', 'TVA', 'fr'],
  ['CA-FR CANAL SAVOIR', 'Canal Savoir', 'fr'],
  ['CANAL SAVOIR HD CA-FR', 'Canal Savoir', 'fr'],
  ['4K| CA-FR: CANAL SAVOIR', 'Canal Savoir', 'fr'],
  ['BE - LA TROIS', 'La Trois', 'fr'],
  ['BE| RTL CLUB 4K', 'Club RTL', 'fr'],
  ['BE: AB 3', 'AB3', 'fr'],
  ['IT: RDS', 'RDS', 'it'],
])('“%s” is %s (%s), though some countries leave the language open', (name, channel, expected) => {
  const { displayName, language } = normalizeEntry(entry(name));
  expect([displayName, language.language]).toEqual([channel, expected]);
  // A right guess that is held too weakly fails as well.
  expect(language.confidence).toBeGreaterThanOrEqual(MIN_LANGUAGE_CONFIDENCE);
});

describe('a channel that says nothing of its language', () => {
  // "constructor" is a property every plain object inherits, so a tally of groups kept in a plain
  // object instead of a `Map` would find a value there before anything was counted.
  const unmarked = entry('Locale', { group: 'constructor' });
  // The spread replaces only the name: these neighbours share the group and even the key of
  // `unmarked`.
  const inGroup = (count: number, name: string) => Array<RawEntry>(count).fill({ ...unmarked, name });

  // The unmarked entry counts towards its group, so four neighbours make a group of five and three
  // make one of four. In the divided group 7 of the 9 that tell their language are French, about
  // 78 %, which is not enough. Two tellers among five entries, 40 %, suffice, but three among
  // eight, 37.5 %, do not.
  test.each([
    ['follows a group that is nearly all French', inGroup(4, 'FR | Une'), 'ch:fr:locale'],
    ['ignores a group of four', inGroup(3, 'FR | Une'), 'ch:und:locale'],
    ['ignores a divided group', [...inGroup(7, 'FR | Une'), ...inGroup(2, 'UK | One')], 'ch:und:locale'],
    ['ignores neighbours unsure of their own', inGroup(9, 'BE | Une'), 'ch:und:locale'],
    [
      'follows the two in five that tell theirs',
      [...inGroup(2, 'TF1'), ...inGroup(2, 'Une')],
      'ch:fr:locale',
    ],
    ['ignores fewer than that', [...inGroup(3, 'TF1'), ...inGroup(4, 'Une')], 'ch:und:locale'],
    [
      'ignores a group where many films tell nothing either',
      [...inGroup(4, 'FR | Une'), ...inGroup(4, 'Film').map((film) => ({ ...film, kind: 'movie' as const }))],
      'ch:und:locale',
    ],
  ])('%s', async (_, neighbours, canonicalKey) => {
    // Results come back in the order of the entries, so the first is the unmarked one whatever
    // surrounds it.
    const [first] = await normalizeAll([unmarked, ...neighbours]);
    expect(first?.canonicalKey).toBe(canonicalKey);
  });

  test('is decided as if the majority had been known, and leaves its sure neighbours alone', async () => {
    const sure = { ...unmarked, name: 'FR | Une' };
    const normalized = await normalizeAll([unmarked, ...inGroup(9, sure.name)]);
    // What nine French neighbours amount to: all that tell a language tell the same one, hence a
    // share of 1. Handing it to `normalizeEntry` must give the same result as the second pass of
    // `normalizeAll`.
    const groupMajority = new Map([['constructor', { language: 'fr', share: 1 }]]);
    // Even a unanimous group lends only a weak guess, well below the 0.7 from which an entry's own
    // language is left alone.
    expect(normalized[0]?.language.confidence).toBe(0.35);
    expect(normalized.slice(0, 2)).toEqual([
      normalizeEntry(unmarked, { groupMajority }),
      normalizeEntry(sure),
    ]);
  });
});

test('waits for the slicer after each entry of both passes', async () => {
  let pauses = 0;
  const maybeYield = () =>
    new Promise<void>((resume) =>
      setImmediate(() => {
        // Counted when the pause ends rather than when it is asked for, so a pause that nobody
        // awaited would be missing from the total.
        pauses++;
        resume();
      }),
    );
  await normalizeAll(Array<RawEntry>(5).fill(entry('FR | Une', { group: 'TNT' })), { maybeYield });
  // Five entries in two passes. The second pass walks every place, including those the first has
  // already settled.
  expect(pauses).toBe(10);
});

describe('two sources that spell things differently', () => {
  async function generatedSource(seed: number) {
    const account = { url: 'http://tv.example', username: 'jean', password: 'secret' };
    // The playlist is joined into one text and parsed like an imported one, so the comparison
    // covers the parser as well as the classification.
    const playlist = [...playlistParts(new Content(1000, seed), account)].join('');
    return normalizeAll((await playlistToSnapshot(playlist)).entries);
  }

  test('agree on the key of every channel, film and episode', async () => {
    const [one, other] = await Promise.all([generatedSource(1), generatedSource(2)]);
    // Without this check the test would prove nothing if both seeds produced the same spelling.
    expect(one.map(({ raw }) => raw.name)).not.toEqual(other.map(({ raw }) => raw.name));
    // Keys are compared place by place, which relies on both sources listing their items in the
    // same order.
    expect(one.map(({ canonicalKey }) => canonicalKey)).toEqual(
      other.map(({ canonicalKey }) => canonicalKey),
    );
    const channels = new Set(
      one.filter(({ kind }) => kind === 'live').map(({ canonicalKey }) => canonicalKey),
    );
    // Keys that were too coarse would agree between the sources and still merge distinct channels;
    // the count of distinct keys rules that out.
    expect(channels.size).toBe(new Content(1000).channelCount);
  });

  test('give one channel with its variants in order', async () => {
    const names = ['FR: TF1 HD (backup)', '[FR] tf 1 SD', 'FR| TF1 ᴴᴰ', 'TF1_FHD_FR'];
    const normalized = await normalizeAll(names.map((name) => entry(name)));
    // Priority, reliability and start-up time are the same for all four, so only what was read
    // from the names can decide the order.
    const variants = normalized.map(({ entryKey, language, ...fields }) => ({
      ...fields,
      id: entryKey,
      language: language.language,
      languageConfidence: language.confidence,
      sourcePriority: 0,
      reliability: null,
      startupMs: null,
    }));
    const ranked = rankVariants(variants, {
      preferredLanguages: ['fr'],
      audioOrder: DEFAULT_PREFERENCES.audioVersionOrder,
      capabilities: { hevc: true, maxQuality: '4K' },
    });
    expect(new Set(variants.map(({ canonicalKey }) => canonicalKey))).toEqual(new Set(['ch:fr:tf1']));
    // Full HD comes first, then HD, then SD. The backup comes last although it is HD: being a
    // backup weighs more than quality.
    expect(ranked.map(({ variant }) => variant.id)).toEqual([names[3], names[2], names[1], names[0]]);
  });
});

test('a classification is explained signal by signal', () => {
  const raw = entry('FR| TF1 ᴴᴰ (backup)', { group: 'TNT', tvgId: 'TF1.fr', extra: { catchup: 'default' } });
  // Signals that agree reinforce each other, so the totals exceed the strongest one. For the
  // language, 1 − 0.25 × 0.6 × 0.5 = 0.925, shown as 93 %; for the category, 1 − 0.1 × 0.6 = 0.94.
  expect(explain(normalizeEntry(raw))).toEqual({
    raw: { name: raw.name, group: 'TNT', metadata: { catchup: 'default', 'tvg-id': 'TF1.fr' } },
    result: {
      name: 'TF1',
      language: 'fr (93 %)',
      category: 'generalistes (94 %)',
      country: 'FR',
      quality: 'HD',
      codec: '—',
      audio: '—',
      backup: 'oui',
      tags: 'backup, HD',
    },
    languageSignals: [
      'name-prefix → fr · 75 % · FR |',
      'tvg-id → fr · 40 % · TF1.fr',
      'known-channel → fr · 50 % · TF1',
    ],
    categorySignals: ['known-channel → generalistes · 90 % · TF1', 'group → generalistes · 40 % · tnt'],
    dedupKey: 'ch:fr:tf1',
  });
});
