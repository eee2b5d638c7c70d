/*
 * Tests the salon from end to end: building the scenes, rotating them and wording them. The small
 * factories below fill in harmless defaults, so each test states just the fields it is about.
 * Everything is measured from a fixed `NOW`, which is passed in as an argument, so no clock needs
 * faking and limits can be tested to the millisecond.
 */
import { poster } from '@test/support/posters';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import type { Poster } from '@/core/vod';
import { buildSalonScenes, looksAdult, type SalonInput } from './build-salon-scenes';
import { pickNextScene, SALON_START } from './salon-rotation';
import { type SalonStory, sceneProgress } from './salon-scene';
import { matchScoreLine, nextLine, salonActionLabel, salonKicker } from './salon-texts';

type Input = SalonInput<SalonStory>;
type Channel = Input['onAir'][number]['channel'];

const NOW = 100 * HOUR_MS;
/**
 * On air at `NOW`, one hour into a programme of four.
 */
const SHOW = { title: 'Le Journal', start: NOW - HOUR_MS, end: NOW + 3 * HOUR_MS, category: null };

const channel = (id: string, fields: Partial<Channel> = {}): Channel => ({
  id,
  name: id,
  logoUrl: null,
  adult: false,
  category: 'autres',
  next: null,
  ...fields,
});
const pick = (id: string, program = {}, fields: Partial<Channel> = {}) => ({
  channel: channel(id, fields),
  program: { ...SHOW, ...program },
});
const hit = (channels: Channel[], fields = {}) => ({
  ...SHOW,
  channels,
  adult: false,
  reason: 'Votre équipe',
  ...fields,
});
const match = (id: string, fields: Partial<LiveMatch>) =>
  scoreboardMatch('PSG', 'OM', { id, startsAt: NOW, ...fields });
/**
 * Has a picture by default, since a film with neither poster nor backdrop is never shown.
 */
const film = (id: string, fields: Partial<Poster> = {}) =>
  poster(id, { posterUrl: 'https://img.test/p.jpg', ...fields });

const scenesOf = (input: Partial<Input>) =>
  buildSalonScenes({ now: NOW, wanted: [], onAir: [], matches: [], stories: [], films: [], ...input });
const idsOf = (input: Partial<Input>) => scenesOf(input).map(({ id }) => id.replace(`:${SHOW.start}`, ''));
/**
 * Gives the minutes from `NOW`, so the expected texts don't depend on a locale or time zone.
 */
const formatTime = (time: number) => `<${(time - NOW) / MINUTE_MS}>`;

test('the kinds take turns, and one that runs out leaves no room to the others', () => {
  const ten = [...'0123456789'];
  const onAir = ten.map((id) => pick(id));
  const all = scenesOf({
    onAir,
    matches: ten.map((id) => match(id, {})),
    stories: ten.map((key) => ({ key, title: key })),
    films: ten.map((id) => film(id)),
  });
  // Each letter is the first of a kind. Two full rounds of five and the start of a third reach the
  // limit of twelve.
  expect(all.map(({ kind }) => kind[0]).join('')).toBe('cmncfcmncfcm');
  // Seven channels and three films are the caps of their kinds, so the list stops at ten although
  // twelve would fit.
  expect(
    scenesOf({ onAir, films: ten.map((id) => film(id)) })
      .map(({ kind }) => kind[0])
      .join(''),
  ).toBe('ccfccfccfc');
});

test('a channel shows once, envies first, while its programme is on', () => {
  // The first hit skips its adult channel "x" and lands on "b", which is also on air but must
  // appear once, as wanted. "later" starts a millisecond too late.
  const scenes = scenesOf({
    wanted: [hit([channel('x', { adult: true }), channel('b')]), hit([channel('later')], { start: NOW + 1 })],
    onAir: [
      pick('a', { start: NOW }),
      pick('b'),
      pick('over', { end: NOW }),
      { channel: channel('blank'), program: null },
    ],
  });
  // "a" starts exactly at `NOW` and counts as on air; "over" ends exactly at `NOW` and doesn't.
  expect(scenes).toMatchObject([
    { id: `channel:b:${SHOW.start}`, wanted: true, reason: 'Votre équipe', endsAt: SHOW.end },
    { id: `channel:a:${NOW}`, wanted: false, reason: null },
  ]);
  // "b" is one hour into four, hence 0.25, and "a" has just begun.
  expect(scenes.map((scene) => sceneProgress(scene, NOW))).toEqual([0.25, 0]);
});

test('nothing adult reaches the screen', () => {
  const next = { ...SHOW, title: 'Nuit érotique', epgChannelId: 'e', description: null };
  // Each entry is adult in a different place: the flag, the programme's title or category, the
  // channel's name or category, a story's title, a film's genre. Only "e" stays, because just its
  // next programme is adult.
  const scenes = scenesOf({
    wanted: [
      hit([channel('a')], { adult: true }),
      hit([channel('b')], { title: 'Film X-Rated' }),
      hit([channel('XXL XXX')]),
    ],
    onAir: [
      pick('c', { category: 'Pour adultes' }),
      pick('d', {}, { category: 'adultes' }),
      pick('e', {}, { next }),
    ],
    stories: [{ key: 's', title: 'Le porno en question' }],
    films: [film('f', { genres: ['Drame', 'Porno'] })],
  });
  expect(scenes).toMatchObject([{ channel: { id: 'e' }, next: null }]);
  // In "118+" the 18 follows a digit, in "Maxxx" the x's follow a letter, and "adulte" alone is
  // not among the words.
  expect(
    ['Club 18 +', 'Adults only', 'Canal 118+', 'Maxxx', 'Âge adulte'].map((text) => looksAdult(text)),
  ).toEqual([true, true, false, false, false]);
});

test('running matches come before near ones; stories and films need a picture', () => {
  // "late" is past the one-minute grace and "far" is one millisecond beyond the three hours, while
  // "starting" is 30 seconds into the grace.
  const matches = [
    match('late', { startsAt: NOW - 2 * MINUTE_MS }),
    match('far', { startsAt: NOW + 3 * HOUR_MS + 1 }),
    match('over', { status: 'finished' }),
    match('starting', { startsAt: NOW - 30_000 }),
    match('break', { status: 'halftime' }),
  ];
  const stories = [
    { key: 'plain', title: 'a' },
    { key: 'photo', title: 'b', image: 'https://img.test/s.jpg' },
  ];
  // The first round takes the match at half-time and the illustrated story; the second has only
  // the other match left. The film without a picture is gone.
  expect(idsOf({ matches, stories, films: [film('bare', { posterUrl: null })] })).toEqual([
    'match:break',
    'news:photo',
    'match:starting',
  ]);
});

// In the second case, the unseen a, b and c outrank W after its first showing. At turn 4, W scores
// 4 - 1 + 4 = 7 against 2 for a, and it then returns after each other scene, since the last one
// shown is passed over.
test.each([
  ['each in turn', 'abc', 'abcabc'],
  ['an envie every other time, at most', 'abcW', 'WabcWaWbWc'],
  ['a lone scene again and again, and never an ended one', 'a-', 'aaa'],
  ['nothing once all have ended', '-', ''],
])('the rotation shows %s', (_, ids, expected) => {
  // One scene for each character: "W" is wanted, and "-" ends exactly at `NOW`, so it is already
  // over.
  const scenes = [...ids].map((id) => ({ id, wanted: id === 'W', endsAt: id === '-' ? NOW : null }));
  let shown = '';
  let next = pickNextScene(scenes, SALON_START, NOW);
  // The rotation has no end of its own, so the expected length bounds it. At least one scene may
  // be added even when none is expected; otherwise the empty case would pass whatever was picked.
  for (; next && shown.length < Math.max(1, expected.length); next = pickNextScene(scenes, next.state, NOW))
    shown += next.scene.id;
  expect(shown).toBe(expected);
});

test('each scene has its kicker and its action', () => {
  const scenes = scenesOf({
    wanted: [hit([channel('TF1')])],
    matches: [match('m', { startsAt: NOW + MINUTE_MS })],
    stories: [{ key: 's', title: 'Orage', breaking: true }],
    films: [film('Amélie')],
  });
  expect(scenes.map((scene) => [salonKicker(scene, NOW, formatTime), salonActionLabel(scene)])).toEqual([
    ['💛 Pour vous, en ce moment', 'Regarder TF1 : Le Journal'],
    ['🏟\ufe0f Coup d’envoi à <1>', 'Voir les scores : PSG – OM'],
    ['🚨 Dernière minute', 'Lire l’article : Orage'],
    ['🎬 À voir sur Ivro', 'Ouvrir la fiche : Amélie'],
  ]);
  // The match starts at minute 1, so at minute 2 it is exactly one minute past its start, the
  // first moment at which it reads as live.
  expect(scenes.map((scene) => salonKicker(scene, NOW + 2 * MINUTE_MS, formatTime))[1]).toBe(
    '🏟\ufe0f En direct',
  );
  expect(nextLine(SHOW, formatTime)).toBe('Ensuite · <-60> Le Journal');
});

// Covers a score that exists but must stay hidden before the match, a 0 that must show, a missing
// score, and a clock ignored after the end.
test.each<[Partial<LiveMatch>, number | undefined, string]>([
  [{ status: 'upcoming' }, 0, 'PSG – OM'],
  [{ status: 'live', clock: '67’' }, 0, 'PSG 0 – 0 OM · 67’'],
  [{ status: 'halftime' }, undefined, 'PSG – OM · Mi-temps'],
  [{ status: 'finished', clock: '90’' }, 2, 'PSG 2 – 2 OM'],
])('the score line of a match that is %o', (fields, score, line) => {
  // Both sides get the same score, so these cases don't check which side comes first in the score.
  const side = (name: string) => ({ name, shortName: name, score });
  expect(matchScoreLine(scoreboardMatch(side('PSG'), side('OM'), fields))).toBe(line);
});
