/*
 * Runs whole guide texts through the parser and compares the channels, programmes and counts that
 * come out. Most tests wrap a fragment in `programme`, a valid hour from noon on 1 January 2024,
 * and change one thing about it. `parseInSlices` serves the tests where the cuts, the ending or
 * the size of the text matter; the others hand the text over whole. Times are compared as epoch
 * milliseconds, which `at` builds in UTC.
 */
import { expect, test } from 'vitest';
import { MAX_ELEMENT_LENGTH } from './element-scanner';
import { parseXmltvDate } from './xmltv-date';
import { parseXmltv, XmltvParser } from './xmltv-parser';

const at = (hour: number, minute = 0) => Date.UTC(2024, 0, 1, hour, minute);

/**
 * The two kinds of quotes, the upper-case name and the spaces around its equals sign are legal
 * input for the attribute patterns, so tests built on this rely on that tolerance too.
 */
const programme = (body: string, start = '202401011200', stop = '202401011300') =>
  `<programme start="${start}" stop='${stop}' CHANNEL = "tf1.fr">${body}</programme>`;

/**
 * Besides two good channels and two good programmes, it holds a channel without an id, a programme
 * without a title and a channel that never closes, behind which the last programme must still be
 * found.
 */
const DOCUMENT = `<?xml version="1.0"?><tv>
  <channel id="bare"/>
  <Channel id="tf1.fr"><display-name lang="fr">TF1</display-name><display-name/><display-name>La Une</display-name>
    <icon src="http://logo.test/?a=1&amp;b=2"/></CHANNEL>
  <channel><display-name>Sans id</display-name></channel>
  <programme start="202401011100" stop="202401011200" channel="tf1.fr" />
  ${programme('<title/><title>Journal</title><title>News</title><desc/><sub-title>Midi</sub-title><category>Info</category>')}
  <channel id="never closed">
  ${programme('<title>Météo</title><sub-title>Soir</sub-title><desc>Beau temps</desc>')}
</tv>`;

function parseInSlices(text: string, size: number) {
  const parser = new XmltvParser();
  const batches = [];
  for (let from = 0; from < text.length; from += size)
    batches.push(parser.push(text.slice(from, from + size)));
  // Has to come before `isComplete` is read, and delivers the programmes that waited behind an
  // open element.
  batches.push(parser.end());
  return {
    channels: batches.flatMap((batch) => batch.channels),
    programs: batches.flatMap((batch) => batch.programs),
    stats: parser.stats,
    isComplete: parser.isComplete,
  };
}

test('the same is read wherever the text is cut', () => {
  const times = { epgChannelId: 'tf1.fr', start: at(12), end: at(13) };
  // Size 1 cuts between all characters, and size k makes its first cut after k of them; the last
  // round passes the text in one piece.
  for (let size = 1; size <= DOCUMENT.length; size++) {
    // "Journal" has an empty description, so its sub-title "Midi" stands in; "Météo" has a real
    // one, so "Soir" is dropped. The skipped programme is the self-closing one.
    expect(parseInSlices(DOCUMENT, size)).toEqual({
      channels: [
        { id: 'bare', displayNames: [], iconUrl: null },
        { id: 'tf1.fr', displayNames: ['TF1', 'La Une'], iconUrl: 'http://logo.test/?a=1&b=2' },
      ],
      programs: [
        { ...times, title: 'Journal', description: 'Midi', category: 'Info' },
        { ...times, title: 'Météo', description: 'Beau temps', category: null },
      ],
      stats: { channels: 2, programs: 2, skippedPrograms: 1, outOfWindow: 0 },
      isComplete: true,
    });
  }
});

// The first text stops at "</t"; the second closes properly but then opens another root that stays
// open.
test.each([
  ['its last tag', DOCUMENT.slice(0, -2)],
  ['a second document', `${DOCUMENT}<tv>${programme('<title>A</title>')}`],
])('a text cut in %s is not complete', (_, text) => {
  expect(parseInSlices(text, 50).isComplete).toBe(false);
});

// The programme sits inside the open channel, so the first push returns nothing. Once the limit's
// worth of spaces has followed, the channel is given up and the programme comes out without
// waiting for `end`.
test('an element that never closes holds the others up only for a while', () => {
  const parser = new XmltvParser();
  expect(parser.push(`<channel id="open">${programme('<title>A</title>')}`).programs).toEqual([]);
  expect(parser.push(' '.repeat(MAX_ELEMENT_LENGTH)).programs).toHaveLength(1);
});

test.each([
  ['no title', programme('<title> </title>')],
  ['no length', programme('<title>A</title>', '202401011200', '202401011200')],
  ['an unreadable start', programme('<title>A</title>', '2024')],
  ['no channel', programme('<title>A</title>').replace('tf1.fr', '')],
])('a programme with %s is skipped', (_, text) => {
  expect(parseXmltv(text)).toMatchObject({ programs: [], stats: { skippedPrograms: 1 } });
});

// From noon to 08:00 is exactly 20 hours, which already counts as a merged day; 07:59 is a minute
// short. A full day with a single title is kept.
test.each([
  ['202401020800', '<title>Journal</title><title>Édition de la nuit</title>', 0],
  ['202401020759', '<title>Journal</title><title>Édition de la nuit</title>', 1],
  ['202401021200', '<title>Non-stop</title>', 1],
])('a programme from noon to %s with %s is kept %i times', (stop, titles, kept) => {
  const { programs, stats } = parseXmltv(programme(titles, '202401011200', stop));
  expect([programs.length, stats.skippedPrograms]).toEqual([kept, 1 - kept]);
});

// "M6.fr" and "m6.FR" share one lower-case key, so an exact match has to be tried before the key,
// or both would land on the channel declared last.
test('a programme belongs to the channel whose id differs only in case, unless one has its very id', () => {
  const channels = ['TF1.fr', 'M6.fr', 'm6.FR'].map((id) => `<channel id="${id}"></channel>`).join('');
  const programs = ['tf1.fr', 'M6.fr', 'm6.FR', 'W9.fr'].map((id) =>
    programme('<title>A</title>').replace('tf1.fr', id),
  );
  const read = parseXmltv(channels + programs.join('')).programs;
  expect(read.map(({ epgChannelId }) => epgChannelId)).toEqual(['TF1.fr', 'M6.fr', 'm6.FR', 'W9.fr']);
});

// The early programme names its channel before the declaration, which must then take the id off
// the undeclared list. The other id is named twice but listed once, after the declared channels.
test('a channel that only its programmes name is one all the same', () => {
  const early = programme('<title>A</title>');
  const late = early.replace('tf1.fr', 'W9.fr');
  const { channels } = parseXmltv(`${early}<channel id="tf1.fr"></channel>${late}${late}`);
  expect(channels.map(({ id }) => id)).toEqual(['tf1.fr', 'W9.fr']);
});

// Both bounds are inclusive: a programme that ends at 13:00 is kept by a window from 13:00 and
// dropped by one that starts a millisecond later.
test.each([
  [at(13), at(14), 1],
  [at(13) + 1, at(14), 0],
  [at(11), at(12), 1],
  [at(11), at(12) - 1, 0],
])('the window from %i to %i keeps %i programme', (from, to, kept) => {
  const { stats } = parseXmltv(programme('<title>A</title>'), { from, to });
  expect(stats).toMatchObject({ programs: kept, outOfWindow: 1 - kept });
});

// CDATA is taken literally, tags and entities included. Elsewhere entities are decoded once, so
// "&amp;lt;" gives "&lt;". Unknown names, zero and numbers past the last Unicode code point stay
// as written, as does "constructor", a name that plain objects inherit.
test.each([
  [' <![CDATA[ Tom &amp; <b>Jerry</b> ]]> ', 'Tom &amp; <b>Jerry</b>'],
  ['Tom &amp; <b>Jerry</b> < 3', 'Tom & Jerry < 3'],
  ['&eacute;&#233;&#xE9;&#X1F600; &amp;lt;', 'ééé😀 &lt;'],
  ['&EACUTE; &#0; &#1114112; &constructor;', '&EACUTE; &#0; &#1114112; &constructor;'],
])('the title %j reads %j', (content, title) => {
  expect(parseXmltv(programme(`<title>${content}</title>`)).programs[0]?.title).toBe(title);
});

test.each([
  ['<category lang="fr">Série</category><category lang="fr">Policier</category>', 'Série, Policier'],
  [
    '<category>Sport</category><category/><category>Sport</category><category>Rugby</category>',
    'Sport, Rugby',
  ],
  [
    '<category lang="fr">Film</category><category lang="en">Movie</category><category lang="fr">Drame</category>',
    'Film, Drame',
  ],
])('the categories %s read %j', (categories, category) => {
  expect(parseXmltv(programme(`<title>A</title>${categories}`)).programs[0]?.category).toBe(category);
});

/**
 * The " / " is what lets the sub-title rules apply when there is a description; without it the
 * description is returned at once.
 */
const MATCH = 'Monaco / Benfica Lisbonne';
const CLUBS = 'Monaco - Benfica';

test.each([
  ['Sport, Football', MATCH, 'Ligue des champions', 'Au Louis-II.', 'Ligue des champions. Au Louis-II.'],
  ['Football', MATCH, 'Ligue des champions', '', 'Ligue des champions'],
  ['Football', MATCH, '', 'Au Louis-II.', 'Au Louis-II.'],
  [
    'Football',
    MATCH,
    'Ligue des champions',
    'Ligue des champions. Groupe A.',
    'Ligue des champions. Groupe A.',
  ],
  ['Football', MATCH, 'Ligue des champions', MATCH, 'Ligue des champions'],
  ['Football', MATCH, 'Ligue des champions. Rediffusion', 'Au Louis-II.', 'Au Louis-II.'],
  ['Football', 'PSG / OM : le résumé', CLUBS, 'En bref.', 'En bref.'],
  ['Football', 'Conférence de presse', CLUBS, 'En direct.', 'En direct.'],
  ['Série', 'Le secret / La fuite', 'Épisode 2', 'Marie part.', 'Marie part.'],
])('in the category %s, "%s" with the sub-title "%s" and the text "%s" is described by "%s"', (...texts) => {
  const [category, title, subTitle, text, description] = texts;
  const body = `<title>${title}</title><sub-title>${subTitle}</sub-title><desc>${text}</desc>`;
  const { programs } = parseXmltv(programme(`${body}<category>${category}</category>`));
  expect(programs[0]?.description).toBe(description);
});

// Month 13 of 2023 rolls over to January 2024, and the "Z" is ignored because the pattern isn't
// anchored at its end.
test.each([
  ['20240101120030', at(12) + 30_000],
  [' 202401011200 +0200 CEST', at(10)],
  ['20240101120000-01:30', at(13, 30)],
  ['20231301120000Z', at(12)],
  ['2024-01-01 12:00', null],
])('the time %j is %j', (text, time) => {
  expect(parseXmltvDate(text)).toBe(time);
});

// A scanner that searches again from every opening would need minutes for each of these.
test.each([
  ['openings that never end', '<programme '.repeat(300_000)],
  ['elements that never close', '<programme a><channel b>'.repeat(150_000)],
  ['children that never close', programme('<title>'.repeat(30_000)).repeat(20)],
  ['tags that never end', programme(`<title>${'<'.repeat(200_000)}</title>`).repeat(20)],
])('megabytes of %s are passed over in good time', (_, text) => {
  // No duration is asserted: this only proves that the closing root was still recognised after all
  // the noise.
  expect(parseInSlices(`${text}</tv>`, 16_384).isComplete).toBe(true);
});
