/*
 * Runs the notice services together, over a test store, a simulated score server and a clock that
 * tests move by hand. The first group takes one match to its second goal and checks what reaches
 * the inbox, the phone or a banner. The second builds a library with a watched series, one film
 * and two envies, and lets a first pass take note of what is there. Its tests then add or change
 * titles and check which of them count as news, and whether the phone rings or the inbox alone
 * gets them.
 */
import { parisDay, parisTime } from '@test/stand-ins';
import { matchIdOf, startScores } from '@test/stand-ins/scores';
import { DrivenClock } from '@test/support/driven-clock';
import { fileDraft } from '@test/support/library';
import { openTestServices } from '@test/support/services';
import { entryRow, newSource, vodRow } from '@test/support/store-rows';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS, episodeId, MINUTE_MS } from '@/core/base';
import { type NotificationPermission, type ScheduledNotice, UNSUPPORTED_NOTIFICATIONS } from '@/core/device';
import { saveScoreHidden } from '@/core/library';
import type { EntryRow, VodRow } from '@/core/store';
import { EMPTY_BANNER_QUEUE, enqueueBanner, takeBanner } from './live/banner-queue';

// At night, when none of the stand-in's own matches involves the same clubs.
const KICK_OFF = parisTime(parisDay(Date.UTC(2026, 1, 10, 12)), '03:00');

async function setUp(permission: NotificationPermission = 'granted') {
  const clock = new DrivenClock(KICK_OFF);
  const scores = await startScores({ now: clock.now });
  onTestFinished(() => scores.close());
  const scheduled: ScheduledNotice[] = [];
  const notifications = {
    ...UNSUPPORTED_NOTIFICATIONS,
    supported: true,
    permission: async () => permission,
    schedule: async (notice: ScheduledNotice) => void scheduled.push(notice),
  };
  const app = await openTestServices({ now: clock.now, http: scores.http, notifications });
  onTestFinished(() => app.store.close());
  // The inbox lists the newest first, so the last thing announced comes first in these bodies.
  const bodies = async () => (await app.inbox.list()).map(({ body }) => body);
  return { ...app, clock, scores, scheduled, bodies };
}

describe('a followed team goes from 1-0 to 2-0', () => {
  async function untilSecondGoal() {
    const app = await setUp();
    const plays = [10, 88].map((minute) => ({ minute, side: 'home', kind: 'goal', points: 1 }) as const);
    const matchId = matchIdOf(app.scores.schedule.add({ kickOff: KICK_OFF, plays }));
    await app.interests.add({ kind: 'team', label: 'PSG' });
    await app.clock.advance(30 * MINUTE_MS);
    // On its first sighting the match already stands at 1-0. There is no earlier snapshot to
    // compare it with, so that goal gives no event; the 30 seconds are the delay used while a
    // match is running.
    expect(await app.liveAlerts.poll('background')).toEqual({ events: [], nextDelayMs: 30_000 });
    expect(app.liveAlerts.matchOf(matchId)?.home.score).toBe(1);
    // 106 minutes after the kick-off the goal of the 88th minute is on the scoreboard, and the
    // tests expect no final whistle yet.
    await app.clock.advance(76 * MINUTE_MS);
    const key = `${matchId}:goal:2-0`;
    return { ...app, key, target: { channelId: `match:${matchId}`, key } };
  }

  test('in the background: one inbox entry and one notification', async () => {
    const { liveAlerts, inbox, scheduled, clock, key, target } = await untilSecondGoal();
    await liveAlerts.poll('background');
    await liveAlerts.poll('background');
    const notice = { title: expect.stringMatching(/^But ! PSG 2-0 OM · /), body: 'Ligue 1', target };
    expect(await inbox.list()).toEqual([{ ...notice, id: key, kind: 'goal', at: clock.now() }]);
    // The clock hasn't moved since the poll, so the inbox entry carries exactly its time and the
    // notification comes one second later.
    expect(scheduled).toEqual([{ ...notice, id: `ivro.live.${key}`, at: clock.now() + 1000 }]);
  });

  test('in the foreground: one inbox entry and one banner', async () => {
    const { liveAlerts, inbox, scheduled, clock, key } = await untilSecondGoal();
    const { events } = await liveAlerts.poll('foreground');
    const { banner, queue } = takeBanner(events.reduce(enqueueBanner, EMPTY_BANNER_QUEUE), {
      now: clock.now(),
      holding: false,
    });
    expect([banner?.key, queue.pending, scheduled]).toEqual([key, [], []]);
    expect(await inbox.unread()).toBe(1);
  });

  test('with the score hidden, even under an earlier key of the replay: no score in the texts', async () => {
    const { liveAlerts, library, store, inbox, scheduled } = await untilSecondGoal();
    const show = { title: 'Ligue 1 : PSG - OM', start: KICK_OFF - 15 * MINUTE_MS };
    await storeTelevisedChannels(store, [{ name: 'Stade', archiveDays: 3, shows: [show] }]);
    const [replay] = await library.replayMatches();
    // Keeps the part of the replay's key before `@` and puts the kick-off after it. The show
    // starts 15 minutes before that, and the score must stay hidden all the same.
    await saveScoreHidden(store.kv, `${replay?.key.split('@')[0]}@${KICK_OFF}`, true);

    await liveAlerts.poll('background');
    expect([...scheduled, ...(await inbox.list())].map(({ title }) => title)).toEqual([
      'But dans PSG – OM',
      'But dans PSG – OM',
    ]);
  });
});

describe('personal alerts', () => {
  async function withLibrary(permission?: NotificationPermission) {
    const app = await setUp(permission);
    const { store, clock } = app;
    // Returns a function that adds one film to this source. Each call moves the clock by a minute
    // and syncs the source's whole list, newest first, so earlier films stay listed and each
    // addition has its own time.
    async function addSource(id: string) {
      const entries: EntryRow[] = [];
      await store.sources.insert(newSource(id));
      return async (title: string, fields: Partial<VodRow> = {}) => {
        await clock.advance(MINUTE_MS);
        const film = vodRow(title, { language: 'fr', ...fields });
        const { canonicalKey, language } = film;
        const languageConfidence = language === 'und' ? 0 : 1;
        // The hash is made of the key and the language, so a title that comes back in another
        // language has a different one.
        const reading = { language, languageConfidence, contentHash: canonicalKey + language };
        entries.push(entryRow(title, { sourceId: id, kind: 'movie', canonicalKey, ...reading }));
        await store.library.syncEntries(id, entries.toReversed(), clock.now());
        await store.vod.apply('movie', [film], [], clock.now());
        const counts = { live: 0, movies: entries.length, series: 0, episodes: 0, kept: 0, hidden: 0 };
        await store.sources.markSynced(id, clock.now(), counts, null);
      };
    }
    const addFilm = await addSource('films');
    async function addEpisode(number: number, language = 'FR') {
      await clock.advance(MINUTE_MS);
      const name = `${language} - Lupin S02E0${number}`;
      const path = `series/${language}${number}.mkv`;
      await app.importer.addSource(fileDraft([{ name, group: `Séries ${language}`, path }]));
    }
    await addEpisode(4);
    const [{ id: seriesId = '' } = {}] = await app.vod.list('series');
    // A viewing of episode 4 makes this a series that the user watches, so episode 5 can be news.
    await store.history.record({
      itemType: 'series-episode',
      itemId: episodeId(seriesId, 2, 4),
      variantId: null,
      watchedAt: 0,
    });
    await addFilm('Déjà là', { genres: ['Comédie'] });
    await app.interests.add({ kind: 'genre', label: 'Comédie' });
    await app.interests.add({ kind: 'keyword', label: 'Omar Sy' });
    await app.personalAlerts.setSettings({ episodes: true, envies: true });
    // The baseline pass: episode 4 and `Déjà là` are taken note of and not announced, though the
    // film matches an envie.
    expect(await app.personalAlerts.run()).toEqual({ status: 'nothing', notified: 0 });
    return { ...app, seriesId, addSource, addFilm, addEpisode };
  }

  test('what arrives is announced once; the phone rings twice a day at most, episodes first', async () => {
    const { personalAlerts, addFilm, addEpisode, clock, scheduled, bodies, seriesId } = await withLibrary();
    await addFilm('Le Dîner', { genres: ['Comédie'] });
    expect(await personalAlerts.run()).toEqual({ status: 'sent', notified: 1 });

    await addEpisode(5);
    await addFilm('Intouchables', { cast: ['Omar Sy'] });
    // Two things arrived but one notification is left of the day's two, as `Le Dîner` took the
    // first. The episode gets it, and `Intouchables` appears in the inbox alone.
    expect(await personalAlerts.run()).toEqual({ status: 'sent', notified: 1 });
    expect(await personalAlerts.run()).toEqual({ status: 'nothing', notified: 0 });
    expect(await bodies()).toEqual([
      'Un nouveau film avec Omar Sy : Intouchables',
      'Lupin S2 É5 est disponible',
      'Une nouvelle comédie : Le Dîner',
    ]);
    expect(scheduled).toMatchObject([
      { title: 'Votre envie est arrivée', target: { channelId: 'vod:movie:Le Dîner' } },
      {
        id: `ivro.personal.episode.${clock.now()}`,
        at: clock.now() + 3000,
        title: 'Nouvel épisode',
        target: { channelId: `vod:series:${seriesId}`, key: '' },
      },
    ]);

    await clock.advance(DAY_MS);
    await addEpisode(6);
    expect(await personalAlerts.run()).toEqual({ status: 'sent', notified: 1 });
  });

  test('an episode is news once it is there in French, not in English', async () => {
    const { personalAlerts, addEpisode } = await withLibrary();
    await addEpisode(5, 'EN');
    expect((await personalAlerts.run()).status).toBe('nothing');
    await addEpisode(5);
    expect((await personalAlerts.run()).status).toBe('sent');
  });

  test('watched, adult and foreign titles are no news, nor are parts of longer words or everyday ones', async () => {
    const { interests, personalAlerts, store, addFilm, addEpisode, seriesId } = await withLibrary();
    // This show title is also an everyday French word, which the plot of `Le Village` uses below.
    await interests.add({ kind: 'show', label: 'Quotidien' });
    await personalAlerts.run();
    const genres = ['Comédie'];
    await addFilm('Vu', { genres });
    await store.history.record({ itemType: 'movie', itemId: 'Vu', variantId: null, watchedAt: 0 });
    await addFilm('Osé', { genres, adult: true });
    await addFilm('Lustig', { genres, language: 'de' });
    // The credits hold `Omar` and the title has a word that starts with `Sy`, yet neither names
    // Omar Sy.
    const omarBell = { credits: 'Omar Bell' };
    await addFilm('Le Système', omarBell);
    await addFilm('Le Village', { plot: 'Le quotidien de trois familles.' });
    await addEpisode(5);
    vi.spyOn(store.vod, 'adultIds').mockResolvedValue(new Set([seriesId]));
    expect((await personalAlerts.run()).status).toBe('nothing');
    // A later change doesn't turn a known title into news: `Vu` is no longer watched and the plot
    // of `Le Système` now names Omar Sy, but an earlier pass has already seen both.
    await store.history.clear(0);
    const withPlot = vodRow('Le Système', { ...omarBell, language: 'fr', plot: 'Sur les traces d’Omar Sy.' });
    await store.vod.apply('movie', [withPlot], [], 0);
    expect((await personalAlerts.run()).status).toBe('nothing');
  });

  test('a title is announced once it can be seen, and never because others go, come back or are revealed', async () => {
    const { personalAlerts, store, addSource, addFilm, bodies } = await withLibrary();
    const comedy = { genres: ['Comédie'] };
    // Gives the titles announced by one pass: it counts how many entries the inbox gained, takes
    // that many from the front and keeps what follows ` : ` in each, such as `Muet`.
    const news = async () => {
      const before = (await bodies()).length;
      await personalAlerts.run();
      const all = await bodies();
      return all.slice(0, all.length - before).map((body) => body.split(' : ')[1]);
    };
    const setLanguages = async (preferredLanguages: string[]) =>
      store.kv.savePreferences({ ...(await store.kv.preferences()), preferredLanguages });

    await addFilm('Muet', { ...comedy, language: 'und' });
    await addFilm('Funny', { ...comedy, language: 'en' });
    expect(await news()).toEqual([]);
    // The film was passed over while its language was unknown; now that it is in French, it is
    // announced for the first time.
    await addFilm('Muet', comedy);
    expect(await news()).toEqual(['Muet']);

    // Adding English reveals `Funny`, which was there before, so `Le Dîner` alone is news.
    await setLanguages(['fr', 'en']);
    await addFilm('Le Dîner', comedy);
    expect(await news()).toEqual(['Le Dîner']);

    // What a new source brings with its first sync counts as old stock; news starts with the
    // second.
    const addToNewList = await addSource('new');
    await addToNewList('Premier', comedy);
    expect(await news()).toEqual([]);
    await addToNewList('Suivant', comedy);
    expect(await news()).toEqual(['Suivant']);

    // Removed and brought back with a fresh `addedAt`, the film isn't announced a second time.
    const suivant = vodRow('Suivant', { ...comedy, language: 'fr', addedAt: Date.now() });
    await store.vod.apply('movie', [], [suivant.canonicalKey], 0);
    expect(await news()).toEqual([]);
    await store.vod.apply('movie', [suivant], [], 0);
    expect(await news()).toEqual([]);

    await addToNewList('Suivant', { ...comedy, id: 'suivant-2021', canonicalKey: 'mv:Suivant:2021' });
    expect(await news()).toEqual([]);
  });

  test('old titles are no news when another list brings them in French, or while a source moves to another server', async () => {
    const { personalAlerts, store, clock, addSource, addFilm } = await withLibrary();
    const comedy = { genres: ['Comédie'] };
    await addFilm('Premier', comedy);
    await personalAlerts.run();
    await addFilm('Bilingue', { ...comedy, language: 'en' });
    expect((await personalAlerts.run()).status).toBe('nothing');
    const addToOther = await addSource('other');
    // The film is new in French, but it belongs to the first load of another source.
    await addToOther('Bilingue', comedy);
    expect((await personalAlerts.run()).status).toBe('nothing');

    await clock.advance(MINUTE_MS);
    const identity = { name: 'films', type: 'xtream', displayLocation: 'new.test' } as const;
    await store.sources.updateIdentity('films', identity);
    await store.sources.markSyncing('films', clock.now());
    // A pass that runs in the middle of the move mustn't end it: the first sync from the new
    // server still counts as old stock, and the one after it brings news.
    await personalAlerts.run();
    await addFilm('Là-bas depuis longtemps', comedy);
    expect((await personalAlerts.run()).status).toBe('nothing');
    await addFilm('Tout neuf', comedy);
    expect((await personalAlerts.run()).status).toBe('sent');
  });

  test('neither series of other devices nor a clock set back hold up a new episode', async () => {
    const { personalAlerts, store, clock, addEpisode } = await withLibrary();
    // These series aren't in this library and were watched after Lupin, whose viewing is dated 0.
    // They mustn't crowd it out.
    for (let count = 0; count < 8; count++) {
      const itemId = episodeId(`elsewhere${count}`, 1, 1);
      const viewing = { itemType: 'series-episode', variantId: null, watchedAt: clock.now() } as const;
      await store.history.record({ ...viewing, itemId });
    }
    // Both daily notifications appear as sent a month from now, as after a clock set back, and
    // mustn't count against today.
    const nextMonth = clock.now() + 30 * DAY_MS;
    await store.kv.set('notices.personal.sent', [nextMonth, nextMonth]);
    await addEpisode(5);
    expect((await personalAlerts.run()).status).toBe('sent');
  });

  test('without permission the inbox alone gets the news, and no notification is spent', async () => {
    const { personalAlerts, store, addEpisode, scheduled, bodies } = await withLibrary('denied');
    await addEpisode(5);
    expect(await personalAlerts.run()).toEqual({ status: 'listed', notified: 0 });
    expect([await bodies(), scheduled, await store.kv.get('notices.personal.sent')]).toEqual([
      ['Lupin S2 É5 est disponible'],
      [],
      null,
    ]);
  });

  test('what arrived while they were off is not announced afterwards', async () => {
    const { personalAlerts, addFilm, addEpisode } = await withLibrary();
    await personalAlerts.setSettings({ episodes: false, envies: false });
    expect((await personalAlerts.run()).status).toBe('off');
    await addEpisode(5);
    await addFilm('Le Dîner', { genres: ['Comédie'] });
    await personalAlerts.setSettings({ episodes: true, envies: true });
    // No pass ran between the arrivals and the switch, so it is this first pass with alerts on
    // that must treat them as known.
    expect((await personalAlerts.run()).status).toBe('nothing');
  });

  test('a switch flipped during a pass takes effect with that pass', async () => {
    const { personalAlerts, vod, addFilm } = await withLibrary();
    await personalAlerts.setSettings({ episodes: true, envies: false });
    await personalAlerts.run();
    // The series are read in the middle of the pass, which makes this a way to flip the switch
    // while it runs. That pass must already take note of the films, or the next could take `Le
    // Dîner` for old stock.
    vi.spyOn(vod, 'series').mockImplementationOnce(async () => {
      await personalAlerts.setSettings({ episodes: true, envies: true });
      return null;
    });
    await personalAlerts.run();
    await addFilm('Le Dîner', { genres: ['Comédie'] });
    expect((await personalAlerts.run()).status).toBe('sent');
  });

  test('episodes that load late are recorded without a notice', async () => {
    const { personalAlerts, store, vod, seriesId } = await withLibrary();
    // Forgetting the known episodes makes the next pass a first one for this series.
    await store.kv.delete('notices.personal.episodes');
    const view = await vod.series(seriesId);
    // The first pass sees no episodes because loading failed; the second sees them and must record
    // them rather than announce them.
    vi.spyOn(vod, 'series').mockResolvedValueOnce(view && { ...view, seasons: [], episodesFailed: true });
    for (const _pass of [1, 2]) expect((await personalAlerts.run()).status).toBe('nothing');
  });

  test('an unreadable series is skipped; an unreadable catalogue fails the pass', async () => {
    const { personalAlerts, vod, logs } = await withLibrary();
    // One series that can't be read is logged and leaves the pass going, whereas a catalogue that
    // can't be read ends it as failed. The two log events below come in that order.
    vi.spyOn(vod, 'series').mockRejectedValueOnce(new Error('locked'));
    expect((await personalAlerts.run()).status).toBe('nothing');
    vi.spyOn(vod, 'curatedFilter').mockRejectedValueOnce(new Error('locked'));
    expect(await personalAlerts.run()).toEqual({ status: 'failed', notified: 0 });
    expect(
      logs()
        .slice(-2)
        .map(({ event }) => event),
    ).toEqual(['series_failed', 'pass_failed']);
  });
});
