/*
 * Checks the sample from both ends: as a provider whose offer the app imports into a real test
 * library, and directly as a generator of guides, titles and pictures. The guide is rebuilt at
 * fixed dates and passed through the app's own grouping of sport events, to see that matches come
 * out on the right channels. The first test depends on today's fixtures, the guide test on none of
 * today's.
 */
import { fixturesBetween, generate, SampleContent, startStandIns } from '@test/stand-ins';
import { pictureAnswer } from '@test/stand-ins/pictures';
import { openTestLibrary, panelDraft } from '@test/support/library';
import { expect, onTestFinished, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/base';
import { clusterSportEvents } from '@/core/clubs';
import { filmAt, seriesAt } from './works';

const content = new SampleContent();
const GUIDE = { channels: content.channelCount, programmesPerChannel: 0 };

test('the app makes a full library of it, with every channel on a sensible shelf', async () => {
  const provider = await startStandIns({ isSample: true });
  onTestFinished(() => provider.close());
  const { importer, library } = await openTestLibrary();
  await importer.addSource(panelDraft(provider));

  const shelves = await library.categories(['fr']);
  expect(shelves.find(({ id }) => id === 'all')?.count).toBeGreaterThan(120);
  expect(shelves.map(({ id }) => id)).not.toContain('autres');
  const sport = await library.liveChannels({ category: 'sport', limit: 100 });
  // `Canal+` is added by hand below because it stands on a general shelf, while the other
  // broadcasters of the next 24 hours must be found under sport.
  const broadcasters = fixturesBetween(Date.now(), Date.now() + DAY_MS).flatMap(({ channels }) => channels);
  expect(['Canal+', ...sport.map(({ name }) => name)]).toEqual(expect.arrayContaining(broadcasters));
  expect(await library.replayMatches()).not.toEqual([]);
});

// Both changes of the clock happen at 01:00 UTC, 19 hours before the second date and two hours
// before the third, so they fall within the two days that the guide looks back.
test.each([
  ['in winter', '2026-12-26T12:00:00Z'],
  ['across the change to summer time', '2027-03-28T20:00:00Z'],
  ['across the change to winter time', '2027-10-31T03:00:00Z'],
])('%s, the guide has no gap and announces each match on its channels', (_, date) => {
  const now = Date.parse(date);
  const guide = Array.from(content.guide(GUIDE, now), ({ name, programmes }) => ({
    name,
    programmes: [...programmes()],
  }));
  for (const { name, programmes } of guide) {
    const starts = programmes.map(({ start }) => start);
    const stops = programmes.map(({ stop }) => stop);
    // Each start must equal the stop before it, which rules out gaps and overlaps at once.
    expect(starts.slice(1), name).toEqual(stops.slice(0, -1));
    expect(starts[0], name).toBeLessThanOrEqual(now - 2 * DAY_MS);
    expect(stops.at(-1), name).toBeGreaterThanOrEqual(now + 36 * HOUR_MS);
  }

  // The channel's name serves as its id here, so that the members of an event can be compared with
  // the names in a fixture.
  const events = clusterSportEvents(
    guide.flatMap(({ name, programmes }) =>
      programmes.map((programme) => ({ ...programme, channelId: name, end: programme.stop })),
    ),
  );
  // One day each way keeps the matches well inside the guide, which covers two days back and 36
  // hours ahead.
  for (const { kickOff, end, channels } of fixturesBetween(now - DAY_MS, now + DAY_MS)) {
    if (channels.length === 0) continue;
    const shown = events
      .filter((event) => event.start <= kickOff && event.end >= end)
      .map(({ members }) => members.map(({ channelId }) => channelId).sort());
    // The sorted lists must be equal: a channel too many, or a match split in two events by its
    // different wordings, fails as surely as a missing channel.
    expect(shown).toContainEqual([...channels].sort());
  }
});

test('no two films, and no two series, share a title at any size', () => {
  for (const workAt of [filmAt, seriesAt]) {
    expect(new Set(generate(25_000, (index) => workAt(index).title)).size).toBe(25_000);
  }
});

test('pictures are drawn with numbers only, and a few are not there', () => {
  const paths = ['live-#', 'movie-#', 'series-#-backdrop'].flatMap((name) => [
    ...generate(80, (index) => `/pictures/${name.replace('#', String(index + 1))}.svg`),
  ]);
  const answers = paths.map((path) => pictureAnswer(path, content));
  expect(answers.filter(({ body }) => /NaN|undefined|Infinity/.test(String(body)))).toEqual([]);
  const absent = answers.filter(({ status }) => status === 404).length;
  expect(absent).toBeGreaterThan(0);
  expect(absent).toBeLessThan(paths.length / 10);
});
