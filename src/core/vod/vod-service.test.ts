/*
 * Runs the film and series service from end to end on test services, with scripted panels or
 * playlist drafts as sources. A test imports its source, then plays, marks or saves through the
 * service or writes straight to the store, and reads back pages, play requests and lists. The
 * tests about languages set up sources whose category, group or name differs and compare which
 * episodes remain. Others follow one position through continuing, finishing and un-marking, where
 * the order of the writes decides what is offered.
 */
import { fileDraft, panelDraft } from '@test/support/library';
import { fileSpeaking } from '@test/support/matroska';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { openTestServices } from '@test/support/services';
import { describe, expect, test } from 'vitest';
import { episodeId, itemIdOf, MINUTE_MS } from '@/core/base';

const EPISODE_MS = 40 * MINUTE_MS;

/** A panel with one film in two versions, one without a language, and a series of three episodes. */
async function setUp() {
  const panel = new ScriptedPanel();
  // The 4K version is added first but has only subtitles in French, so neither its place nor its
  // quality may put it ahead of the dubbed one.
  panel.addFilm(1, 'Marée haute (2021) VOSTFR 4K');
  panel.addFilm(2, 'Marée haute (2021) VF HD', { stream_icon: 'http://img.test/maree.jpg' });
  panel.addFilm(3, 'Orion');
  panel.addSeries(7, 'Lumen VF', [
    [2, 1],
    [1, 1, 'Le phare'],
    [1, 2],
  ]);
  // Each reading of the clock moves it on by a millisecond, so of two writes the later one has the
  // later date.
  let time = Date.UTC(2026, 0, 1);
  const services = await openTestServices({ http: panel.http, now: () => time++, sleep: async () => {} });
  const { importer, vod, store } = services;
  await importer.addSource({ ...panelDraft(panel), name: 'Salon' });
  // Orion has no known language and is not in this list, which makes the first film Marée haute.
  const filmId = (await vod.list('movie'))[0]?.id ?? '';
  const seriesId = (await vod.list('series'))[0]?.id ?? '';
  return {
    ...services,
    panel,
    filmId,
    seriesId,
    // Takes the steps of a real viewing: an entry in the history, then a position in an episode of
    // 40 minutes. Later calls get later dates, so the order in a test is the order of watching.
    async watch(season: number, episode: number, positionMs: number) {
      const itemId = episodeId(seriesId, season, episode);
      await store.history.record({ itemType: 'series-episode', itemId, variantId: null, watchedAt: time++ });
      await vod.saveProgress('series-episode', itemId, positionMs, EPISODE_MS);
    },
  };
}

describe('a film', () => {
  test('plays its best version first, or the one chosen, from where it was left', async () => {
    const { vod, filmId } = await setUp();
    const labelsOf = async (variantId?: string) => {
      const request = await vod.movieRequest(filmId, variantId);
      expect(request?.chosenVariantId).toBe(variantId);
      return request?.variants.map(({ label }) => label);
    };
    const page = await vod.movie(filmId);
    // French sound goes before definition: the HD version in VF is recommended over the 4K one in
    // VOSTFR.
    expect(page?.versions).toMatchObject([
      { audio: 'VF', quality: 'HD', sourceName: 'Salon', tracks: null, recommended: true },
      { audio: 'VOSTFR', recommended: false },
    ]);
    expect(await labelsOf()).toEqual(['Salon · VF · HD', 'Salon · VOSTFR · 4K']);
    // The chosen version moves to the front and the other stays behind it.
    expect(await labelsOf(page?.versions[1]?.variantId)).toEqual(['Salon · VOSTFR · 4K', 'Salon · VF · HD']);

    // The position is rounded to whole milliseconds. A length of 0 means that the player knew
    // none, and it comes back below as null.
    await vod.saveProgress('movie', filmId, 600_000.4, 0);
    expect(await vod.movieRequest(filmId)).toMatchObject({
      item: {
        kind: 'movie',
        id: filmId,
        title: 'Marée haute',
        subtitle: '2021',
        artworkUrl: 'http://img.test/maree.jpg',
      },
      startAtMs: 600_000,
    });
    expect(await vod.continueWatching()).toMatchObject([{ kind: 'movie', resume: { durationMs: null } }]);
  });

  test('without a language opens from the list to confirm, and gets its badge from its file', async () => {
    const { vod, importer, panel } = await setUp();
    const id = (await vod.toConfirm('movie'))[0]?.id ?? '';
    // Missing from the list, the film can still be opened, played and saved as a favourite by its
    // id.
    expect(await vod.list('movie', { query: 'orion' })).toEqual([]);
    expect(await vod.movie(id)).toMatchObject({ movie: { title: 'Orion' } });
    expect(await vod.movieRequest(id)).toMatchObject({ variants: [{ sourceId: expect.any(String) }] });
    await vod.toggleFavorite('movie', id);
    expect(await vod.saved('favorites')).toMatchObject([{ id }]);

    // The file holds an English and a French track. The import reads it once the app is active, so
    // the test waits for that work to end before it looks for the badge.
    panel.files.set(3, fileSpeaking('eng', 'fre'));
    importer.setAppActive(true);
    await importer.whenVodAudioIdle();
    expect(await vod.list('movie', { query: 'orion' })).toMatchObject([{ id, badge: 'FR · EN' }]);
    expect(await vod.toConfirm('movie')).toEqual([]);
  });
});

describe('a series', () => {
  // In each pair the second category is the one to play first, although the panel gives it last.
  test.each([
    ['EN | SERIES', 'FR | SERIES'],
    ['SÉRIES VOSTFR', 'SÉRIES VF'],
    ['NETFLIX [MULTI-SUB]', 'FR | SERIES'],
  ])('that its panel lists in "%s" and "%s" plays dubbed first', async (...names) => {
    const panel = new ScriptedPanel();
    panel.categories = names.map((category_name, category_id) => ({ category_id, category_name }));
    // The same series stands in both categories under one name, so its two lists become versions
    // of the same episode.
    for (const category_id of [0, 1]) panel.addSeries(category_id + 3, 'Friends', [[1, 1]], { category_id });
    const { importer, vod } = await openTestServices({ http: panel.http, sleep: async () => {} });
    await importer.addSource(panelDraft(panel));
    const [{ id } = expect.unreachable()] = await vod.list('series');
    // Opening the page asks the panel for the episodes, which the request below needs.
    await vod.series(id);
    const request = await vod.episodeRequest(id, 1, 1);
    // The file from the second category leads, though its series was added after the other.
    expect(request?.variants.map((variant) => variant.id.split('_').at(-1))).toEqual(['411', '311']);
  });

  test('ends with its last French episode, though an English list is ahead', async () => {
    const panel = new ScriptedPanel();
    panel.categories = ['EN | SERIES', 'FR | SERIES', 'SERIES'].map((category_name, category_id) => ({
      category_id,
      category_name,
    }));
    const addSeries = (id: number, name: string, category_id: number, episodes: number[]) =>
      panel.addSeries(
        id,
        name,
        episodes.map((episode) => [1, episode]),
        { category_id },
      );
    // Friends has a French list that stops at episode 2 and an English one that goes to 3. Cheers
    // is only in an English category. The first list of Orion is in a category that names no
    // language.
    addSeries(3, 'Friends', 0, [1, 3]);
    addSeries(4, 'Friends', 1, [1, 2]);
    addSeries(5, 'Cheers', 0, [1, 2]);
    addSeries(6, 'Orion', 2, [1, 2, 3]);
    addSeries(7, 'Orion', 1, [1]);
    const { importer, vod, store } = await openTestServices({ http: panel.http, sleep: async () => {} });
    await importer.addSource(panelDraft(panel));
    const friends = itemIdOf('sr:friends');
    const orion = itemIdOf('sr:orion');
    const listed = async (id: string) =>
      (await vod.series(id))?.seasons[0]?.episodes.map(({ episode }) => episode.episode).join(' ');
    // A place of -1 takes the version that ranks last.
    const fileOf = async (id: string, episode: number, place = 0) => {
      await vod.series(id);
      return (await vod.episodeRequest(id, 1, episode))?.variants.at(place)?.id ?? '';
    };

    // One file tells nothing of the others in its list.
    await importer.notePlaybackAudio(await fileOf(friends, 2), 'en');
    // Here a file of Friends turns out to hold French as well, and one of Orion to be in English.
    // Neither may change what is listed of the other episodes.
    await importer.notePlaybackTracks(await fileOf(friends, 1, -1), ['en', 'fr'], []);
    await importer.notePlaybackAudio(await fileOf(orion, 2), 'en');
    // Friends loses episode 3, which only its English list has. Cheers keeps both, as it has no
    // French list to go by, and Orion keeps all three.
    expect([await listed(friends), await listed(itemIdOf('sr:cheers')), await listed(orion)]).toEqual([
      '1 2',
      '1 2',
      '1 2 3',
    ]);
    // Episode 2 is the last one listed, so nothing follows it, even though the store holds an
    // episode 3.
    const last = (await vod.episodeRequest(friends, 1, 2)) ?? expect.unreachable();
    expect(await vod.episodeAfter(last.item)).toBeNull();

    // Episode 3 is not listed, but once begun it can still be continued and played from its
    // position.
    const itemId = episodeId(friends, 1, 3);
    await store.history.record({ itemType: 'series-episode', itemId, variantId: null, watchedAt: 0 });
    await vod.saveProgress('series-episode', itemId, 12 * MINUTE_MS, EPISODE_MS);
    await vod.markSeen([episodeId(friends, 1, 1)], true);
    // Of the two listed episodes one is seen, which leaves 1. The third does not count.
    expect(await vod.toFinish()).toMatchObject([{ left: 1 }]);
    expect(await vod.continueWatching()).toMatchObject([{ episode: 3 }]);
    expect(await vod.episodeRequest(friends, 1, 3)).toMatchObject({ startAtMs: 12 * MINUTE_MS });

    // Hiding depends on this preference alone: once it is off, the same data shows all three
    // episodes.
    await store.kv.updatePreferences({ hideOtherLanguages: false });
    expect(await listed(friends)).toBe('1 2 3');
  });

  test('goes by the groups of a playlist, and on in French after an English episode', async () => {
    const { importer, vod } = await openTestServices();
    const listed = (group: string, episodes: number[]) =>
      episodes.map((episode) => ({
        name: `Orion S01E0${episode}`,
        group,
        path: `series/${group}/${episode}.mkv`,
      }));
    // Episodes 3 and 5 are only in the English group. The other two groups name no language.
    const groups = [listed('SERIES', [1, 2]), listed('NOUVEAUTES', [4]), listed('EN | SERIES', [3, 5])];
    await importer.addSource(fileDraft(groups.flat()));
    const id = itemIdOf('sr:orion');
    // One episode of each group without a language is heard in English, and both must stay listed
    // all the same.
    for (const episode of [1, 4]) {
      const [file] = (await vod.episodeRequest(id, 1, episode))?.variants ?? [];
      await importer.notePlaybackAudio(file?.id ?? '', 'en');
    }
    expect((await vod.series(id))?.seasons[0]?.episodes.map(({ episode }) => episode.episode)).toEqual([
      1, 2, 4,
    ]);
    const english = (await vod.episodeRequest(id, 1, 3)) ?? expect.unreachable();
    // The hidden episode 3 can be played by its number, and what follows it is the next listed
    // episode, 4.
    expect(await vod.episodeAfter(english.item)).toMatchObject({ item: { id: episodeId(id, 1, 4) } });
  });

  // The group and the name of the English episodes give the language away together or one at a
  // time. The number says how many of the two have already been heard as English.
  test.each([
    ['that their names and their group tell', 'SRS | EN - COMEDY', 'EN - Friends', 0],
    ['even once some were played', 'SRS | EN - COMEDY', 'EN - Friends', 1],
    ['that their names tell, even once all were played', 'COMEDY', 'EN - Friends', 2],
    ['that their group tells, even once all were played', 'SRS | EN - COMEDY', 'Friends', 2],
  ])('of a playlist ends before the English episodes %s', async (_, group, name, playedCount) => {
    const { importer, vod, store } = await openTestServices();
    const listed = (title: string, group: string, episodes: number[]) =>
      episodes.map((episode) => ({
        name: `${title} S01 E0${episode}`,
        group,
        path: `series/${episode}.mkv`,
      }));
    // The English episodes come first in the playlist, so their place gives them no disadvantage.
    await importer.addSource(
      fileDraft([...listed(name, group, [3, 4]), ...listed('FR - Friends', 'SRS | FR - COMEDY', [1, 2])]),
    );
    // Episodes 3 and 4 are the English ones.
    const files = (await store.vod.episodes('sr:friends')).filter(({ episode }) => episode > 2);
    const heard = { language: 'en', languageConfidence: 0.9, languageStatus: 'decided' } as const;
    // Writes straight to the store what playing would have found out. With a count of 0 the list
    // is empty and only names and groups are left to tell.
    await store.library.applyClassification(
      files.slice(0, playedCount).map((file) => ({ ...file, ...heard })),
    );
    const { seasons } = (await vod.series(itemIdOf('sr:friends'))) ?? expect.unreachable();
    expect(seasons[0]?.episodes.map(({ episode }) => episode.episode)).toEqual([1, 2]);
  });

  test('left after twelve minutes is offered to continue, and starts there', async () => {
    const { vod, seriesId, watch } = await setUp();
    await vod.series(seriesId);
    await watch(1, 2, 5 * MINUTE_MS);
    // Watched after episode 2, so this is the one to continue, although it comes earlier in the
    // season.
    await watch(1, 1, 12 * MINUTE_MS);

    expect(await vod.continueWatching(1)).toMatchObject([
      {
        kind: 'episode',
        series: { id: seriesId },
        season: 1,
        episode: 1,
        episodeTitle: 'Le phare',
        resume: { leftMin: 28 },
      },
    ]);
    // 12 of 40 minutes are 30 %, which leaves the 28 minutes above.
    expect(await vod.currentSeries()).toMatchObject([{ label: 'S1 · É1 · 30 %' }]);
    expect(await vod.history()).toMatchObject([{ kind: 'episode', episode: 1 }, { episode: 2 }]);
    expect(await vod.episodeRequest(seriesId, 1, 1)).toMatchObject({
      item: {
        kind: 'series-episode',
        id: `${seriesId}:s1e1`,
        title: 'Lumen',
        subtitle: 'S1 · É1 · Le phare',
      },
      startAtMs: 12 * MINUTE_MS,
    });
  });

  test('goes on with the following episode from its beginning, across seasons, up to the last', async () => {
    const { vod, seriesId, watch } = await setUp();
    await vod.series(seriesId);
    // Leaves a position in the episode that is about to follow. Going on to it must start at 0 all
    // the same.
    await watch(2, 1, 10 * MINUTE_MS);
    const following = async (season: number, episode: number) => {
      const request = await vod.episodeRequest(seriesId, season, episode);
      // Tells an episode that does not exist from one that has nothing after it, which gives null.
      return request ? vod.episodeAfter(request.item) : 'missing';
    };
    expect(await following(1, 2)).toMatchObject({ item: { subtitle: 'S2 · É1' }, startAtMs: 0 });
    expect([await following(2, 1), await following(3, 1)]).toEqual([null, 'missing']);
  });

  test('offers again an episode that was watched to its end and then un-marked', async () => {
    const { vod, store, seriesId, watch } = await setUp();
    const [first, second] = [episodeId(seriesId, 1, 1), episodeId(seriesId, 1, 2)];
    // At 97 % the episode counts as watched, so the next one is offered and 2 of the 3 are left.
    await watch(1, 1, EPISODE_MS * 0.97);
    const offered = async () => (await vod.series(seriesId))?.next;
    expect(await offered()).toEqual({ season: 1, episode: 2, started: false });
    expect(await vod.toFinish()).toMatchObject([{ left: 2, poster: { meta: '3 épisodes' } }]);

    const before = await store.history.progress('series-episode', first);
    // Un-marking offers the episode again from its start, not from 97 %.
    await vod.markSeen([first], false);
    expect(await offered()).toEqual({ season: 1, episode: 1, started: false });
    // The position gets a later date than before. Had there been none, Infinity would make the
    // comparison fail instead of letting it pass.
    expect((await store.history.progress('series-episode', first))?.updatedAt).toBeGreaterThan(
      before?.updatedAt ?? Infinity,
    );
    // With no episode seen any longer, the series is not one to finish.
    expect(await vod.toFinish()).toEqual([]);

    await watch(1, 2, EPISODE_MS / 2);
    // Marking does not erase the half-watched position of episode 2, so it shows again once the
    // mark is gone.
    await vod.markSeen([first, second], true);
    await vod.markSeen([second], false);
    expect((await vod.series(seriesId))?.seasons[0]?.episodes).toMatchObject([
      { seen: true, resume: null },
      { seen: false, resume: { ratio: 0.5 } },
    ]);
  });

  test('marked as seen is offered no more, though its page still knows where it was left', async () => {
    const { vod, filmId, seriesId, watch } = await setUp();
    await vod.series(seriesId);
    await watch(1, 1, 12 * MINUTE_MS);
    await vod.saveProgress('movie', filmId, 12 * MINUTE_MS, EPISODE_MS);
    expect(await vod.continueWatching()).toHaveLength(2);

    // The second season is left out, which is where the series goes on below.
    await vod.markSeen([episodeId(seriesId, 1, 1), episodeId(seriesId, 1, 2)], true);
    await vod.toggleListed('seen', filmId);
    // No film is left for the evening either: this one is seen, and Orion has no known language.
    expect([await vod.continueWatching(), (await vod.tonightFilms()).picks]).toEqual([[], []]);
    expect(await vod.series(seriesId)).toMatchObject({ next: { season: 2, episode: 1, started: false } });
    expect(await vod.movieRequest(filmId)).toMatchObject({ startAtMs: 12 * MINUTE_MS });

    // A position saved after the mark opens the work again. The episode is watched last and so
    // comes first.
    await vod.saveProgress('movie', filmId, 13 * MINUTE_MS, EPISODE_MS);
    await watch(1, 1, 13 * MINUTE_MS);
    expect(await vod.continueWatching()).toMatchObject([{ kind: 'episode' }, { kind: 'movie' }]);
    // Episode 2 of the first season is still marked from before, so the series is now seen to its
    // end and only the film stays.
    await vod.markSeen([episodeId(seriesId, 1, 1), episodeId(seriesId, 2, 1)], true);
    expect(await vod.continueWatching()).toMatchObject([{ kind: 'movie' }]);
  });

  test('and a film marked as seen stay so when another device, its clock ahead, had begun them', async () => {
    const { vod, store, filmId, seriesId } = await setUp();
    await vod.series(seriesId);
    const episodes = [1, 2].map((number) => episodeId(seriesId, 1, number));
    // A day ahead of the clock of this test. Comparing dates alone would place these positions
    // after the marks made below.
    const position = { positionMs: 12 * MINUTE_MS, durationMs: EPISODE_MS, updatedAt: Date.UTC(2026, 0, 2) };
    await store.history.saveProgress({ itemType: 'movie', itemId: filmId, ...position });
    for (const itemId of episodes)
      await store.history.saveProgress({ itemType: 'series-episode', itemId, ...position });

    // The marks come later in fact but carry earlier dates, and they still have to win.
    await vod.markSeen(episodes, true);
    await vod.toggleListed('seen', filmId);
    expect(await vod.continueWatching()).toEqual([]);
  });

  test('whose panel fails still has its page, which says so', async () => {
    const { vod, panel, seriesId } = await setUp();
    // From here on the panel fails when asked for the episodes of this series.
    panel.details.set(7, 500);
    // Without a refresh the panel is not asked, so there is no failure to report. This has to come
    // first, while the record of what was asked is still empty.
    expect(await vod.series(seriesId, { refresh: false })).toMatchObject({ episodesFailed: false });
    expect(panel.asked).toEqual([]);
    expect(await vod.series(seriesId)).toMatchObject({ episodesFailed: true, seasons: [], next: null });
  });
});

test('what other devices watched, or a few seconds of a film, hides nothing that can go on', async () => {
  const { vod, store, seriesId, watch, shortcuts } = await setUp();
  await vod.series(seriesId);
  await watch(1, 1, 12 * MINUTE_MS);
  // None of these sixty films is in the library. Half were left after 20 seconds and half after 12
  // minutes, and their positions are all later than that of the episode.
  for (let count = 0; count < 60; count++) {
    const itemId = `elsewhere${count}`;
    await store.history.record({ itemType: 'movie', itemId, variantId: null, watchedAt: Date.now() + count });
    await vod.saveProgress('movie', itemId, count % 2 ? 20_000 : 12 * MINUTE_MS, EPISODE_MS);
  }
  // A limit of 1 is filled with the first entry that can be shown, not spent on one that cannot.
  expect(await vod.continueWatching(1)).toMatchObject([{ kind: 'episode' }]);
  expect(await vod.history(20)).toMatchObject([{ kind: 'episode' }]);
  // No episode is finished yet, so all 3 are left.
  expect(await vod.toFinish(1)).toMatchObject([{ left: 3 }]);
  expect(await shortcuts.resume()).toMatchObject({ kind: 'episode', seriesId });
});

test('a series watched at length hides no film and no other series in progress', async () => {
  const { vod, panel, importer, store, filmId, seriesId, watch } = await setUp();
  panel.addSeries(8, 'Vigie VF', [[1, 1]]);
  // The series was added to the panel after the first import, so the library only learns of it by
  // importing again.
  await importer.resync((await store.sources.list())[0]?.id ?? '');
  const [other] = await vod.list('series', { query: 'vigie' });
  await vod.saveProgress('series-episode', episodeId(other?.id ?? '', 1, 1), 12 * MINUTE_MS, EPISODE_MS);
  await vod.saveProgress('movie', filmId, 12 * MINUTE_MS, EPISODE_MS);
  // Fifty positions, all later than those of the film and the other series. Each stands at 38 of
  // 40 minutes, the 95 % of the label below.
  for (let episode = 1; episode <= 50; episode++) await watch(1, episode, 38 * MINUTE_MS);

  expect(await vod.continueWatching(8, 'movie')).toMatchObject([{ movie: { id: filmId } }]);
  expect((await vod.tonightFilms()).picks).toMatchObject([{ poster: { id: filmId }, started: true }]);
  // The fifty episodes take a single place, with the latest as label, and leave room for the other
  // series.
  expect(await vod.currentSeries()).toMatchObject([
    { poster: { id: seriesId }, label: 'S1 · É50 · 95 %' },
    { poster: { id: other?.id } },
  ]);
});

test('two changes of the watch list at once both stay, and saved lists drop what is gone', async () => {
  const { vod, store, filmId, seriesId } = await setUp();
  const saved = async (list: 'favorites' | 'watchlist') => (await vod.saved(list)).map(({ id }) => id);
  // The three calls run at once, and each must build on the result of the one before it, or the
  // last to write would erase the others.
  const added = await Promise.all([filmId, 'gone', seriesId].map((id) => vod.toggleListed('watchlist', id)));
  // The latest addition comes first. The unknown id was accepted but is not shown.
  expect([added, await saved('watchlist')]).toEqual([
    [true, true, true],
    [seriesId, filmId],
  ]);
  // The film is already on the list, so this neither adds it twice nor moves it to the front. The
  // next call takes the unknown id out of the store itself.
  await vod.setWatchlisted(filmId, true);
  await vod.setWatchlisted('gone', false);
  expect(await store.kv.get('watchlist')).toEqual([seriesId, filmId]);
  expect(await vod.toggleListed('watchlist', seriesId)).toBe(false);

  await vod.toggleFavorite('movie', filmId);
  await vod.toggleFavorite('series', seriesId);
  // Marking the film as seen removes it from neither the favourites nor the watch list.
  await vod.toggleListed('seen', filmId);
  expect(await saved('favorites')).toEqual([seriesId, filmId]);
  expect(await vod.movie(filmId)).toMatchObject({ favorite: true, watchlist: true, seen: true });
  expect(await vod.series(seriesId)).toMatchObject({ favorite: true, watchlist: false });
});
