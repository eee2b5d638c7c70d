/*
 * Runs the match features against a test library whose channels and guide are stored first, with a
 * clock that the tests control. Shows are placed in minutes from one kick-off, so the times in a
 * test are offsets from 21:00. The same match is followed through the evening's list, the replays
 * and the channels offered for it, and the ranking and the hidden scores are also checked on their
 * own. Many cases sit right on a limit, so moving a show by a minute can change what a test
 * proves.
 */
import { openTestLibrary } from '@test/support/library';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { storeTelevisedChannels, type TelevisedChannel } from '@test/support/televised-library';
import { describe, expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { isScoreHidden } from '@/core/catalogue';
import { findLiveMatch, linkReplayMatch } from './link-match';
import { channelsAfterMatch, habitsPhrase, NO_CHANNELS } from './pick-match-channels';
import { rankMatchChannels } from './rank-match-channels';
import { readHiddenScores, saveScoreHidden } from './stored-hidden-scores';

/**
 * Months count from 0, so this is 8 February at 21:00 in the machine's own time zone. Hours of the
 * day therefore mean the same wherever the tests run.
 */
const KICK_OFF = new Date(2026, 1, 8, 21).getTime();
const CLASSICO = scoreboardMatch('Paris Saint-Germain', 'Olympique de Marseille', { startsAt: KICK_OFF });

const namesOf = (rows: readonly { channel: { name: string } }[]) => rows.map(({ channel }) => channel.name);
const titlesOf = (events: readonly { title: string }[]) => events.map(({ title }) => title);

/**
 * With the defaults, `show(-5)` runs from 20:55 to 22:55.
 */
function show(startMin: number, title = 'Ligue 1 : PSG - OM', lengthMin = 120) {
  const start = KICK_OFF + startMin * MINUTE_MS;
  return { title, start, end: start + lengthMin * MINUTE_MS };
}

/**
 * The library reads the time through the returned `clock`, so a test can move `clock.now` later
 * without opening the library again.
 */
async function openWith(channels: TelevisedChannel[], hoursAfterKickOff = 0) {
  const clock = { now: KICK_OFF + hoursAfterKickOff * HOUR_MS };
  const app = await openTestLibrary({ now: () => clock.now });
  await storeTelevisedChannels(app.store, channels);
  return { ...app, clock };
}

// Includes a narrow no-break space and a line break after the "v", which a pattern made for plain
// spaces would miss.
test.each(['-', '–', '—', '/', 'VS', 'vs.', 'v', 'v\u202f', 'v\n', 'V.', 'Contre'])(
  'the guide’s search finds a match whose sides are joined by "%s"',
  async (separator) => {
    const { library } = await openWith([{ name: 'Foot', shows: [show(0, `Ligue 1 : PSG ${separator} OM`)] }]);
    expect(titlesOf(await library.matchNight())).toEqual(['PSG – OM']);
  },
);

test('a match goes from the evening to its replay, and its score stays hidden when an archive runs out', async () => {
  const { library, store, clock } = await openWith(
    [
      { name: 'En panne', archiveDays: 3, shows: [show(-5)] },
      { name: 'Un jour', archiveDays: 1, shows: [show(0)] },
      { name: 'Fiable', archiveDays: 3, shows: [show(5)] },
    ],
    -2,
  );
  // One channel has failed, one has started and "Un jour" has never been tried, which gives the
  // order expected below: started, untried, failed.
  await store.variants.recordAttempt('a:En panne', { ok: false, startupMs: null, at: 0 });
  await store.variants.recordAttempt('a:Fiable', { ok: true, startupMs: 500, at: 0 });

  const night = await library.matchNight();
  // The guides start the match at 20:55, 21:00 and 21:05, yet it is a single event with 21:00 as
  // its start.
  expect(night).toMatchObject([
    {
      title: 'PSG – OM',
      competition: 'Ligue 1',
      start: KICK_OFF,
      channels: [
        { name: 'Fiable', next: { title: 'Ligue 1 : PSG - OM' } },
        { name: 'Un jour' },
        { name: 'En panne' },
      ],
    },
  ]);
  expect(night.map((event) => findLiveMatch(event, [CLASSICO]))).toEqual([CLASSICO]);
  expect(await library.replayMatches()).toEqual([]);

  // Noon the next day: the broadcasts are over, and even the one-day archive still holds its own.
  clock.now = KICK_OFF + 15 * HOUR_MS;
  const finished = { ...CLASSICO, status: 'finished' } as const;
  // Reads the replays anew at each call, since the clock moves in between. A missing link fails
  // the test here rather than in a later line.
  const findReplay = async () =>
    linkReplayMatch(finished, await library.replayMatches()) ?? expect.unreachable();
  const replay = await findReplay();
  expect(await library.matchNight()).toEqual([]);
  expect(linkReplayMatch({ ...CLASSICO, status: 'live' }, [replay])).toBeNull();
  expect(namesOf(replay.airings)).toEqual(['Fiable', 'Un jour', 'En panne']);
  // An airing keeps the times of its own channel, 21:05 here, not those of the event.
  expect(replay.airings[0]?.program).toEqual(show(5));
  await saveScoreHidden(store.kv, replay.key, true);

  // A one-day archive now reaches back to 22:00 only, so "Un jour" has lost the show that began at
  // 21:00.
  clock.now = KICK_OFF + 25 * HOUR_MS;
  const later = await findReplay();
  expect(namesOf(later.airings)).toEqual(['Fiable', 'En panne']);
  expect(later.key).not.toBe(replay.key);
  // The key changed with the airings, but the choice saved under the old key must still be found.
  // Showing the score again through the new key must also clear the old entry.
  expect(isScoreHidden(await readHiddenScores(store.kv), later.key)).toBe(true);
  expect(await saveScoreHidden(store.kv, later.key, false)).toEqual([]);
});

test('two scores hidden at once both stay, over a damaged list', async () => {
  const { store } = await openTestLibrary();
  await store.kv.set('replay.hiddenScores', { not: 'a list' });
  // Both saves start before either ends, so a separate read and write could lose one of them. The
  // latest key comes first in the list.
  await Promise.all(['a|b@1', 'c|d@1'].map((key) => saveScoreHidden(store.kv, key, true)));
  expect(await readHiddenScores(store.kv)).toEqual(['c|d@1', 'a|b@1']);
});

test('channels rank by ever starting, language, reliability, popularity and name', () => {
  // The rows stand in the expected order. A share of 0 goes last, even behind another language;
  // null means untried and ranks between 0.8 and 0.5. Language beats reliability, so "shaky"
  // precedes "english", and the lower popularity number wins. "Écho" before "Zoom" needs a
  // comparison that knows accents, as plain character codes would put É after Z.
  const rows = [
    ['good', 'fr', 0.8, 9],
    ['untried, popular', 'fr', null, 1],
    ['Écho', 'fr', null, 2],
    ['Zoom', 'fr', null, 2],
    ['shaky', 'fr', 0.5, 0],
    ['english', 'en', 1, 0],
    ['dead', 'fr', 0, 0],
  ] as const;
  const channels = rows.map(([name, language, , popularity]) => ({ id: name, name, language, popularity }));
  const reliability = new Map(rows.map(([name, , share]) => [name, share]));
  expect(rankMatchChannels([...channels].reverse(), reliability, ['fr'])).toEqual(channels);
});

describe('match night', () => {
  test('keeps to full-length matches that are not over, in the user’s languages', async () => {
    // At 21:00, Lens began 181 minutes ago, Nice lasts only 39 minutes, Metz ends at this very
    // moment and Porto is 36 hours away. PSG, on since 19:10 with ten minutes left, is the one
    // French match that stays.
    const { library } = await openWith([
      { name: 'A', shows: [show(-181, 'Lens - Lille', 240), show(60, 'Nice - Brest', 39)] },
      { name: 'B', shows: [show(-120, 'Metz - Reims'), show(36 * 60, 'Porto - Ajax')] },
      { name: 'C', shows: [show(-110)] },
      { name: 'D', language: 'en', shows: [show(0, 'Arsenal vs Chelsea')] },
    ]);
    expect(titlesOf(await library.matchNight())).toEqual(['PSG – OM']);

    await library.updatePreferences({ preferredLanguages: [], hideOtherLanguages: false });
    expect(titlesOf(await library.matchNight())).toEqual(['PSG – OM', 'Arsenal – Chelsea']);
  });

  test('leaves out old matches where the guide marks what is live or new', async () => {
    // A channel that marks some shows as live or new is taken at its word, so its unmarked matches
    // are dropped. "Marquée aussi" thus loses PSG – OM, while "Sans marque" keeps it because it
    // marks nothing. The marks don't appear in the titles.
    const { library } = await openWith([
      {
        name: 'Marquée',
        shows: [show(-60, 'Lens - Lille'), show(60, 'Le grand plateau ᴸᶦᵛᵉ'), show(180, 'Nice - Brest ᴺᵉʷ')],
      },
      { name: 'Marquée aussi', shows: [show(0), show(180, 'Porto - Ajax ᴸᶦᵛᵉ')] },
      { name: 'Sans marque', shows: [show(10)] },
    ]);
    const night = await library.matchNight();
    expect(night.map(({ title, channels }) => [title, ...channels.map(({ name }) => name)])).toEqual([
      ['PSG – OM', 'Sans marque'],
      ['Nice – Brest', 'Marquée'],
      ['Porto – Ajax', 'Marquée aussi'],
    ]);
  });

  test('keeps the matches on most channels, in the order of their start', async () => {
    // PSG – OM is on two channels and gets the first place. The earliest of the two others takes
    // the second, and the result is then put back in order of time.
    const { library } = await openWith([
      { name: 'A', shows: [show(0, 'Lens - Lille'), show(200, 'Nice - Brest'), show(400)] },
      { name: 'B', shows: [show(400)] },
    ]);
    expect(titlesOf(await library.matchNight(2))).toEqual(['Lens – Lille', 'PSG – OM']);
  });

  test('counts a channel that its source lists several times as one, and offers them all', async () => {
    // The rerun starts at 01:18, too far from 21:00 to join the match on "Direct".
    const rerun = [show(258), show(500, 'Nice - Brest')];
    const { library, store } = await openWith([
      { name: 'Direct', shows: [show(0)] },
      { name: 'A', shows: [show(200, 'Lens - Lille')] },
      { name: 'B', shows: [show(200, 'Lens - Lille')] },
      { name: 'Foot', shows: rerun },
      { name: 'Foot 2' },
      { name: 'Foot 3' },
    ]);
    // Three channels share the guide of "Foot". Counted as three, its matches would beat Lens –
    // Lille, which has two; counted as one, they lose the second place to the earlier PSG – OM.
    const guides = { Direct: 'Direct', A: 'A', B: 'B', Foot: 'Foot', 'Foot 2': 'Foot', 'Foot 3': 'Foot' };
    await store.library.setEpgLinks(
      Object.entries(guides).map(([channelId, epgChannelId]) => ({
        channelId,
        epgChannelId,
        method: 'name',
      })),
    );
    expect(await library.matchNight(2)).toMatchObject([
      { title: 'PSG – OM', start: KICK_OFF, channels: [{ name: 'Direct' }] },
      { title: 'Lens – Lille' },
    ]);
    expect((await library.matchNight()).at(-1)).toMatchObject({
      title: 'Nice – Brest',
      channels: [{ name: 'Foot' }, { name: 'Foot 2' }, { name: 'Foot 3' }],
    });
  });

  test.each([
    [-10, ['Lens – Lille', 'PSG – OM']],
    [2, ['Porto – Ajax', 'Metz – Reims']],
    [4, ['Brest – Strasbourg', 'OL – Nantes']],
  ])(
    'of equals, %i hours after 21:00, keeps those on air, then those of the evening',
    async (hours, titles) => {
      // At 11:00, Lens is on air and the evening's PSG beats Nice at 13:00, though Nice comes
      // sooner. At 23:00 three matches are on and the two that began last stay. At 01:00 nothing
      // is on, and the matches of 03:00 and 13:00 come before those of the next evening.
      const shows = [
        show(-11 * 60, 'Lens - Lille'),
        show(-8 * 60, 'Nice - Brest'),
        show(15),
        show(90, 'Porto - Ajax'),
        show(105, 'Metz - Reims'),
        show(6 * 60, 'Brest - Strasbourg'),
        show(16 * 60, 'Lyon - Nantes'),
        show(22 * 60, 'Lorient - Toulouse'),
        show(24 * 60, 'Monaco - Angers'),
      ];
      const { library } = await openWith([{ name: 'A', shows }], hours);
      expect(titlesOf(await library.matchNight(2))).toEqual(titles);
    },
  );
});

test('replays are the latest archived matches, each with its first highlights', async () => {
  // It is 02:00, so Metz is still on air and no replay yet. "Sans archive" can replay nothing,
  // which rules out Porto and the highlights of 00:01. In "Info", one show precedes the match and
  // another is about Nice, so the show at +200 comes before the one at +220.
  const { library } = await openWith(
    [
      {
        name: 'A',
        archiveDays: 2,
        shows: [show(-600, 'Nice - Brest'), show(-300, 'Lens - Lille'), show(0), show(240, 'Metz - Reims')],
      },
      { name: 'Sans archive', shows: [show(60, 'Porto - Ajax'), show(181, 'Temps forts : PSG - OM', 15)] },
      {
        name: 'Info',
        archiveDays: 1,
        shows: [
          show(-30, 'Best of PSG', 15),
          show(150, 'Résumé : Nice - Brest', 15),
          show(200, 'Temps forts : PSG - OM', 15),
          show(220, 'OM, tous les buts', 15),
        ],
      },
    ],
    5,
  );
  expect(await library.replayMatches(2)).toMatchObject([
    {
      title: 'PSG – OM',
      highlights: { channel: { name: 'Info' }, program: show(200, 'Temps forts : PSG - OM', 15) },
    },
    { title: 'Lens – Lille', highlights: null },
  ]);
});

describe('the channels of a match', () => {
  test('are those whose guide shows it around kick-off, what is on now first', async () => {
    // A start 30 minutes after kick-off still counts and 31 doesn't. "DAZN 1" would fit a usual
    // broadcaster, but habits are not used once the guide shows the match.
    const { library } = await openWith([
      { name: 'Différé', shows: [show(30)] },
      { name: 'Trop tard', shows: [show(31)] },
      { name: 'Avant', shows: [show(-75, 'PSG - OM', 70), show(-5)] },
      { name: 'Direct', shows: [show(0)] },
      { name: 'DAZN 1' },
    ]);
    const { mine, usual } = await library.matchChannels(CLASSICO);
    expect(namesOf(mine)).toEqual(['Direct', 'Différé', 'Avant']);
    expect(mine[0]).toMatchObject({ via: 'programme', airing: true, programme: show(0), broadcaster: null });
    expect(usual).toBeNull();
  });

  test('fall back on the usual broadcasters: four at most, then the multiplex by number', async () => {
    // "Cinéma" is an excluded word. Five of the others fit an ordinary Canal+ entry, so "Canal+
    // Sport 360" falls to the limit of four, which the Live channels don't count towards. Their
    // numbers are compared as numbers, 2 before 10.
    const names = [
      'Canal+ Cinéma',
      'Canal+ Live 10',
      'Canal+ Live 2',
      'Canal+',
      'Canal+ Foot',
      'Canal+ Foot 2',
      'Canal+ Sport',
      'Canal+ Sport 360',
    ];
    const { library } = await openWith(names.map((name) => ({ name })));
    const { mine } = await library.matchChannels({ ...CLASSICO, league: 'uefa.champions' });

    expect(mine.map(({ channel, broadcaster }) => [channel.name, broadcaster])).toEqual([
      ['Canal+', 'Canal+'],
      ['Canal+ Foot', 'Canal+ Foot'],
      ['Canal+ Foot 2', 'Canal+ Foot'],
      ['Canal+ Sport', 'Canal+ Sport'],
      ['Canal+ Live 2', 'Canal+ Live'],
      ['Canal+ Live 10', 'Canal+ Live'],
    ]);
    expect(habitsPhrase(mine)).toBe('Canal+, Canal+ Foot, Canal+ Sport ou Canal+ Live');
  });

  test('are told from channels with a longer number', async () => {
    const { library } = await openWith([{ name: 'France 24' }, { name: 'France 2' }]);
    const { mine } = await library.matchChannels({ ...CLASSICO, sport: 'rugby', league: '271937' });
    expect(mine.map(({ channel }) => channel.name)).toEqual(['France 2']);
  });

  test('in other languages stand apart, with a word on who usually shows the league', async () => {
    const { library } = await openWith([
      { name: 'Ligue 1 TV', language: 'en' },
      { name: 'Sky', language: 'en', shows: [show(0)] },
    ]);
    // This phrase follows the French table, even when the channels found are in English.
    const usual = 'Ligue 1+, beIN Sports ou DAZN';
    expect(await library.matchChannels(CLASSICO)).toEqual({ ...NO_CHANNELS, usual });
    expect(await library.matchChannels({ ...CLASSICO, status: 'finished' })).toEqual(NO_CHANNELS);

    await library.updatePreferences({ hideOtherLanguages: false });
    // The guide's channel comes before the guessed one. The label "Ligue 1" is from the English
    // table, as the French one lists "Ligue 1+", which this name doesn't fit.
    expect(await library.matchChannels(CLASSICO)).toMatchObject({
      mine: [],
      others: [{ channel: { name: 'Sky' } }, { channel: { name: 'Ligue 1 TV' }, broadcaster: 'Ligue 1' }],
      usual,
    });
  });

  test('once it is finished, are those that still show it or can replay it', async () => {
    // The pre-match show names both teams too, so the replay must be told apart from it.
    const preShow = show(-75, 'Avant-match : Paris Saint-Germain / Olympique de Marseille', 70);
    const { library } = await openWith(
      [
        { name: 'Court', shows: [show(-5)] },
        { name: 'Long', shows: [show(-5, 'Ligue 1 : PSG - OM', 180)] },
        { name: 'Archive', archiveDays: 1, shows: [preShow, show(-5)] },
      ],
      2,
    );
    const found = await library.matchChannels({ ...CLASSICO, status: 'finished' });
    // The channels are looked up once, at 23:00, then filtered again for each later hour.
    const hoursIn = (hours: number) => channelsAfterMatch(found, KICK_OFF + hours * HOUR_MS).mine;

    expect(hoursIn(2)).toMatchObject([
      { channel: { name: 'Long' }, airing: true, replay: false },
      { channel: { name: 'Archive' }, airing: false, replay: true, programme: show(-5) },
    ]);
    // "Long" ended at 23:55 and has no archive. At 24 hours the archive reaches back to 21:00,
    // just past the start at 20:55.
    expect(namesOf(hoursIn(3))).toEqual(['Archive']);
    expect(hoursIn(24)).toEqual([]);
  });

  test('survive the failed search of one broadcaster', async () => {
    const { library, store, logs } = await openWith([{ name: 'DAZN 1' }]);
    // Only the first search fails; later calls reach the real method, so DAZN, third in the table,
    // is still found.
    vi.spyOn(store.library, 'searchChannels').mockRejectedValueOnce(new Error('busy'));
    expect(namesOf((await library.matchChannels(CLASSICO)).mine)).toEqual(['DAZN 1']);
    expect(logs()).toMatchObject([{ event: 'broadcaster_search_failed' }]);
  });
});
