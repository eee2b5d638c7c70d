/*
 * Checks parseName from end to end in the channel style: markers, tags, timeshifts, years and
 * suffixes come off, and the name that remains is matched with a known channel or given readable
 * capitals. Rows name just the fields they are about, since toMatchObject ignores the others.
 */
import { expect, test } from 'vitest';
import { parseName } from './parse-name';

/**
 * Reduces both countries to their tokens, so that a row can say "FR" without repeating the
 * country's details.
 */
function read(rawName: string) {
  const { prefix, suffixLanguage, ...name } = parseName(rawName);
  return { ...name, prefix: prefix?.token ?? null, suffix: suffixLanguage?.token ?? null };
}

test.each([
  'FR: TF1 HD',
  '|FR| TF1 (720p)',
  '[FR] tf 1 hd',
  '┃FR┃ TF1 HD',
  '||FR|| TF1 HD',
  '*FR: TF1 HD',
  '^FR: TF1 HD+',
  'FR - TF1ᴴᴰ',
  'FR TF1_HD',
  'VIP | FR | TF1 HD ***',
])('%s is TF1, French, in HD', (rawName) => {
  // The key and the tags must agree for all of these spellings, "720p" and "HD+" included; the
  // asterisks are noise and leave no tag.
  const expected = { displayName: 'TF1', key: 'tf1', known: true, prefix: 'FR', quality: 'HD', tags: ['HD'] };
  expect(read(rawName)).toMatchObject(expected);
});

// Several rows fix an order. "FR | BE | VOSTFR | Film VF" keeps the first country and the first
// audio version. Bracket tags are listed before word tags, so "[HEVC]" beats an earlier "H264",
// whereas quality goes by rank and FHD beats HD. "Film (2019) FR" keeps its year in the name,
// because the year is no longer last when it is looked for.
test.each([
  ['FRANCE TF1', { displayName: 'France TF1', key: 'francetf1', prefix: null }],
  ['FR-TF1', { displayName: 'FR-TF1', prefix: null }],
  ['US Open', { displayName: 'US Open', prefix: null }],
  ['ENF| Gulli', { displayName: 'Gulli', key: 'gulli', known: true }],
  ['FR | BE | VOSTFR | Film VF', { displayName: 'Film', prefix: 'FR', audioVersion: 'VOSTFR' }],
  ['XXX | Film adulte', { displayName: 'Film adulte', prefix: null }],
  ['TF1_HD_FR', { displayName: 'TF1', suffix: 'FR' }],
  ['TF1 (FR)', { displayName: 'TF1', prefix: null, suffix: null }],
  ['Sport (HD, VF/FR) (Paris)', { displayName: 'Sport (Paris)', tags: ['HD', 'VF'] }],
  ['FR TF1 +1 HD', { displayName: 'TF1 +1', key: 'tf1+1', timeshift: '+1', known: true }],
  ['4K| TF1', { displayName: 'TF1', quality: '4K' }],
  ['|HEVC| TF1 ᵁᴴᴰ ³⁸⁴⁰ᴾ', { displayName: 'TF1', quality: '4K', codec: 'HEVC' }],
  ['M6 + 1H', { displayName: 'M6 +1h', key: 'm6+1h' }],
  ['FR: FRANCE 3 ALPES HD', { displayName: 'France 3 Alpes', key: 'france3alpes', known: false }],
  ['F3 Alpes', { displayName: 'France 3 Alpes', key: 'france3alpes' }],
  ['France3Alpes', { displayName: 'France 3 alpes', key: 'france3alpes' }],
  ['Le Film (2019) VOSTFR', { displayName: 'Le Film', year: 2019, audioVersion: 'VOSTFR' }],
  ['Film (2019) FR', { displayName: 'Film (2019)', year: null, suffix: 'FR' }],
  ['1917', { displayName: '1917', year: null }],
  ['Film.2019', { displayName: 'Film.2019', year: null }],
  ['The French Dispatch', { displayName: 'The French Dispatch', audioVersion: null }],
  ['Film in French', { displayName: 'Film in French', audioVersion: null }],
  ['Film FRENCH', { displayName: 'Film', audioVersion: 'VF' }],
  ['OSS 117 FRENCH 2006', { displayName: 'OSS 117', audioVersion: 'VF', year: 2006 }],
  ['New York Premium', { displayName: 'New York Premium' }],
  ['TF1 Secours Low', { displayName: 'TF1', backup: true, quality: 'SD' }],
  [
    'TF1 HD FHD B2 MULTISUB',
    { quality: 'FHD', multiSubs: true, tags: ['HD', 'FHD', 'backup', 'multi-subs'] },
  ],
  [
    'Canal+ Sport 360 H264 [HEVC] [BACKUP]',
    { codec: 'HEVC', backup: true, tags: ['HEVC', 'backup', 'H264'] },
  ],
  ['', { displayName: 'Sans nom', key: 'sansnom' }],
  ['HD', { displayName: 'HD', quality: 'HD' }],
  ['FR:', { displayName: 'FR', prefix: null }],
  ['constructor', { displayName: 'constructor', known: false }],
])('reads "%s"', (rawName, expected) => {
  expect(read(rawName)).toMatchObject(expected);
});

// A single lower-case letter from a to z leaves the whole name as written, as in "myCANAL EXTRA".
// In a name all in capitals, only the first character of a word stays large, hence "D'azur".
test.each([
  ['THE BOX OF ART', 'The Box of Art'],
  ['A LA UNE', 'A la une'],
  ['ESPN 2', 'ESPN 2'],
  ['UK: BBC ONE HD', 'BBC One'],
  ["FRANCE 3 CÔTE D'AZUR", "France 3 Côte D'azur"],
  ['myCANAL EXTRA', 'myCANAL EXTRA'],
])('%s is shown as %s', (rawName, displayName) => {
  expect(parseName(rawName).displayName).toBe(displayName);
});
