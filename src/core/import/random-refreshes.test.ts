/*
 * Plays random rounds against two sources, a playlist file and a panel, and checks after each
 * round that the marks people made can still be found. In a round, User marks a few titles, Offer
 * changes one thing in what the sources list, and both sources are refreshed, sometimes with a
 * kill in between. User keeps its own record of the marks in memory and compares it with the
 * store, looking titles up by address or panel number because their ids may change. User and Offer
 * draw from one Dice, so an extra draw anywhere shifts the choices after it.
 */
import { Dice } from '@test/stand-ins/random';
import { KillableRun } from '@test/support/killable-run';
import { fileDraft, type Line, openTestLibrary, panelDraft, playlistOf } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { DOWNLOAD_ROW } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { episodeId, stableId } from '@/core/base';
import { memorySecretStore } from '@/core/device';
import { DeadChannelsRepository, openStore, type Store, WATCHLIST_KEY } from '@/core/store';
import { editWatchlist } from '@/core/sync/items/watchlist';

/**
 * Both numbers can come from the environment. The test's title shows them, so a failing run can be
 * repeated with the same values.
 */
const SEED = Number(process.env.REFRESH_SEED ?? 2);
const ROUNDS = Number(process.env.REFRESH_ROUNDS ?? 40);
// The writes of two refreshes, about.
const LATEST_KILL = 60;

/**
 * The place in this list is part of the address: 'Cigale' is at place 2 and gets live2.ts.
 */
const CHANNELS = ['Azur', 'Belvédère', 'Cigale', 'Dahlia'];
// Both sources have every film, and each may tell its year or not.
const FILMS = ['Le Grand Silence', 'Wonder Woman 1984', 'Solaris', 'Brazil', '2012'];
// Where a title ends in a year, its key doesn't tell whether that is the film's.
const FILMS_OF_OTHERS = FILMS.filter((name) => !name.endsWith('1984'));
/**
 * The first title meets its remake of 2018 when Offer lists that one too; the two names differ
 * only in the year.
 */
const SERIES = ['Charmed (1998)', 'Dark', 'Lupin'];

/** Marks the address of the version that people choose for a channel. */
const CHOSEN = '?hd';

/** One title, found by what stays the same in its sources: an address, or a number on the panel. */
type Title = { kind: 'live' | 'movie' | 'series'; path: string; panelKey: string };

/**
 * Channels are only in the playlist and have no panel number, series are only on the panel and
 * have no path, and films have both. That makes 4 + 5 + 3 = 12 titles.
 */
const TITLES: Title[] = [
  ...CHANNELS.map((_, place) => ({ kind: 'live', path: `live${place}.ts`, panelKey: '' }) as const),
  ...FILMS.map(
    (_, place) => ({ kind: 'movie', path: `movie/${place}.mkv`, panelKey: `xt_movie_${place}` }) as const,
  ),
  ...SERIES.map((_, place) => ({ kind: 'series', path: '', panelKey: `xt_series_${place}` }) as const),
];

// The time limit grows with the rounds: 40 rounds get 20,000 + 40,000 = 60,000 ms.
test(`what people did stays through ${ROUNDS} refreshes, some of them killed (seed ${SEED})`, {
  timeout: 20_000 + ROUNDS * 1000,
}, async () => {
  const dice = new Dice(SEED);
  const panel = new ScriptedPanel();
  const database = openNodeSqlite();
  const secrets = memorySecretStore();
  // Database and secrets are created outside, so they outlive a kill as they would on a phone.
  // Only the run and the library opened on it are new.
  const start = async () => {
    const run = new KillableRun(database);
    return {
      run,
      ...(await openTestLibrary({ http: panel.http, secrets, store: await openStore(run.driver) })),
    };
  };
  let app = await start();
  const offer = new Offer();
  // The panel has to be filled before it is added as a source, or the first import would find none
  // of the films and series.
  offer.fill(panel);
  const playlist = await app.importer.addSource(fileDraft(offer.lines()));
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  const user = new User(dice, playlist.sourceId);
  // The file is refreshed before the panel. The panel goes through an edit of the source, since
  // its address may have changed in this round.
  const refresh = async () => {
    await app.importer.refreshFile(playlist.sourceId, async () => playlistOf(offer.lines()));
    const server = { ...panelDraft(panel), server: offer.address };
    await app.importer.updateSource(sourceId, { name: '', origin: server });
  };

  const history: string[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    for (let act = 0; act < 3; act++) history.push(await user.act(app.store));
    history.push(offer.change(dice));
    offer.fill(panel);
    // After a kill, a new app finishes the interrupted work and then repeats the whole refresh,
    // this time without a kill. The offer is the same as before, so the check below always follows
    // a completed refresh.
    if (!(await app.run.survives(dice.whole(1, LATEST_KILL), refresh))) {
      history.push('kill');
      app = await start();
      await app.importer.finishInterruptedWork();
      await refresh();
    }
    await user.check(app.store, history);
  }
});

/** What the sources say now. */
class Offer {
  address = 'http://panel-0.test';
  private groupLanguage = 'FR';
  private groupName = 'Bouquet';
  private isRemakeListed = false;
  private provider = 1;
  /** The channel or film that one refresh of the playlist lacks. */
  private missing: string | null = null;
  /**
   * These sets hold plain titles, not the names the playlist shows, so a title is still recognised
   * however its name is decorated.
   */
  private readonly withCountry = new Set<string>();
  private readonly dated = new Set<string>();
  /** Another version of the same film may tell its year where the first doesn't. */
  private readonly datedToo = new Set<string>();
  private readonly filmedInCinema = new Set<string>();
  private readonly released = new Set<string>();

  /** Changes one thing, and names it. */
  change(dice: Dice): string {
    // What was missing comes back before anything else changes, so at most one title is absent,
    // and for one round only.
    if (this.missing !== null) {
      this.missing = null;
      return 'back';
    }
    // The year tells which film a copy from the cinema is of.
    const films = FILMS.filter((name) => !this.filmedInCinema.has(name));
    // Films from the cinema are left out here too, so neither a new provider nor an absence
    // touches them while they are marked as such.
    const filmsOfOthers = films.filter((name) => FILMS_OF_OTHERS.includes(name));
    // Only the chosen change runs, so only its own picks use the dice.
    const changes = {
      country: () => flip(this.withCountry, dice.pick(CHANNELS)),
      year: () => flip(this.dated, dice.pick(films)),
      otherYear: () => flip(this.datedToo, dice.pick(FILMS)),
      cinema: () => {
        // Only a dated film can become a copy from the cinema, and the changes of year skip such
        // films, so each of them keeps its year until it is flipped back.
        if (this.dated.size > 0) flip(this.filmedInCinema, dice.pick([...this.dated]));
      },
      missing: () => {
        this.missing = dice.pick([...CHANNELS, ...filmsOfOthers]);
      },
      release: () => flip(this.released, dice.pick(FILMS)),
      language: () => {
        this.groupLanguage = this.groupLanguage === 'FR' ? 'DE' : 'FR';
      },
      group: () => {
        this.groupName = this.groupName === 'Bouquet' ? 'FR | Bouquet' : 'Bouquet';
      },
      remake: () => {
        this.isRemakeListed = !this.isRemakeListed;
      },
      address: () => {
        this.address = `http://panel-${dice.whole(1, 9)}.test`;
      },
      // Address and year change in the same refresh. With provider 2, 'Solaris' moves from
      // movie/2.mkv?1 to movie/2.mkv?2 and gains or loses its "(1970)", so only the title itself
      // connects the old entry to the new one.
      provider: () => {
        this.provider++;
        for (const name of filmsOfOthers) flip(this.dated, name);
      },
    };
    const name = dice.pick(Object.keys(changes) as (keyof typeof changes)[]);
    changes[name]();
    return name;
  }

  lines(): Line[] {
    const group = this.groupName;
    // Four sides for each of four channels make 16 names such as "FR: Azur Nord". They outnumber
    // the eight versions of the marked channels in the same group, and no mark is ever set on
    // them.
    const neighbours = CHANNELS.flatMap((name) =>
      ['Nord', 'Sud', 'Est', 'Ouest'].map((side) => `${this.groupLanguage}: ${name} ${side}`),
    );
    const channels = CHANNELS.flatMap((title, place) => {
      const name = this.withCountry.has(title) ? `FR: ${title}` : title;
      const path = `live${place}.ts`;
      return [
        { title, name, group, path },
        { title, name: `${name} HD`, group, path: path + CHOSEN },
      ];
    });
    const films = FILMS.flatMap((title, place) => {
      // The year comes from the place, 1968 + 2 = 1970 for 'Solaris', and fill uses the same sum
      // for the release date, so playlist and panel never name different years.
      const withYear = `${title} (${1968 + place})`;
      const name = this.dated.has(title) ? withYear : title;
      const path = `movie/${place}.mkv?${FILMS_OF_OTHERS.includes(title) ? this.provider : ''}`;
      return [
        { title, name: this.filmedInCinema.has(title) ? `${name} [HDTS]` : name, path },
        { title, name: this.datedToo.has(title) ? withYear : title, path: `${path}&too` },
      ];
    });
    // Filtering by title drops both versions of the missing channel or film at once.
    return [
      ...neighbours.map((name) => ({ name, group })),
      ...[...channels, ...films].filter(({ title }) => title !== this.missing),
    ];
  }

  /**
   * Replaces the panel's lists, so it has to run after each change and before the refresh. A film
   * missing from the playlist stays on the panel.
   */
  fill(panel: ScriptedPanel): void {
    panel.films = [];
    panel.series = [];
    for (const [place, name] of FILMS.entries())
      panel.addFilm(place, name, this.released.has(name) ? { releasedate: `${1968 + place}-05-01` } : {});
    for (const [place, name] of SERIES.entries()) panel.addSeries(place, name, [[1, 1]]);
    // Place 99 belongs to none of the titles under test, so the remake is never looked up itself.
    if (this.isRemakeListed) panel.addSeries(99, 'Charmed (2018)', [[1, 1]]);
  }
}

type Mark = 'favorite' | 'hidden' | 'chosen' | 'listed' | 'seen' | 'downloaded' | 'position';

const CHANNEL_MARKS: Mark[] = ['favorite', 'hidden', 'chosen'];
const TITLE_MARKS: Mark[] = ['favorite', 'listed', 'seen', 'downloaded', 'position'];

/** Only adds marks, each to a title as the library shows it at that moment. */
class User {
  /**
   * Keyed by the objects in TITLES themselves. The value is 1 for a mark that is set, or the last
   * saved position.
   */
  private readonly marks = new Map<Title, Map<Mark, number>>(TITLES.map((title) => [title, new Map()]));
  /**
   * Serves as timestamp and as position. It only grows, so the latest position is also the
   * highest.
   */
  private time = 0;

  constructor(
    private readonly dice: Dice,
    private readonly playlistId: string,
  ) {}

  async act(store: Store): Promise<string> {
    const { favorites, history, kv, seen, downloads, database } = store;
    const title = this.dice.pick(TITLES);
    // Looked up anew for each act, because a refresh may have given the title another id.
    const ids = await idsOf(store, title);
    if (ids.length === 0) return 'nothing';
    const id = this.dice.pick(ids);
    // Favorites and the watchlist take the id of the series; seen, downloads and progress take
    // that of its episode 1, 1.
    const playedId = title.kind === 'series' ? episodeId(id, 1, 1) : id;
    const itemType = title.kind === 'series' ? 'series-episode' : 'movie';
    const at = ++this.time;
    const acts = {
      favorite: () => favorites.add(title.kind, id, at),
      hidden: () => new DeadChannelsRepository(database).hide(this.playlistId, [id]),
      chosen: async () => {
        const versions = await store.library.variantsOfChannel(id);
        const chosen = versions.find(({ locator }) => locator.endsWith(CHOSEN));
        await store.variants.setOverride(id, chosen?.id ?? null);
      },
      listed: () => editWatchlist(kv, [id]),
      seen: () => seen.add([playedId], at),
      downloaded: () => downloads.upsert({ ...DOWNLOAD_ROW, itemId: playedId }),
      position: () =>
        history.saveProgress({ itemType, itemId: playedId, positionMs: at, durationMs: null, updatedAt: at }),
    };
    const mark = this.dice.pick(title.kind === 'live' ? CHANNEL_MARKS : TITLE_MARKS);
    await acts[mark]();
    // Recorded only once the store has accepted the act, so the check expects nothing that was
    // never written.
    this.marks.get(title)?.set(mark, mark === 'position' ? at : 1);
    return `${mark} ${title.path}${title.panelKey}`;
  }

  async check(store: Store, history: readonly string[]): Promise<void> {
    const favorites = (
      await Promise.all((['live', 'movie', 'series'] as const).map((kind) => store.favorites.list(kind)))
    ).flat();
    const listed = await store.kv.get(WATCHLIST_KEY);
    const hidden = await new DeadChannelsRepository(store.database).hiddenOf(this.playlistId);
    const downloaded = (await store.downloads.all()).map(({ itemId }) => itemId);
    const current = await store.library.currentIds(downloaded);
    for (const [title, marks] of this.marks) {
      const ids = await idsOf(store, title);
      // A title that the sources lack right now can't be checked. Its marks stay in the record and
      // count again when it is back.
      if (ids.length === 0) continue;
      const chosen = await Promise.all(ids.map((id) => store.variants.override(id)));
      const versions = await Promise.all(chosen.map((id) => store.library.variant(id ?? '')));
      const played = title.kind === 'series' ? ids.map((id) => episodeId(id, 1, 1)) : ids;
      const positions = await store.history.progressOf(
        title.kind === 'series' ? 'series-episode' : 'movie',
        played,
      );
      // Yes and no become 1 and 0 to compare with the recorded marks. If a title has two ids, a
      // mark on either is enough, and the highest position counts.
      const found: Record<Mark, number> = {
        favorite: Number(favorites.some(({ itemId }) => ids.includes(itemId))),
        hidden: Number(hidden.some((id) => ids.includes(id))),
        chosen: Number(versions.some((version) => version?.locator.endsWith(title.path + CHOSEN))),
        listed: Number(Array.isArray(listed) && listed.some((id) => ids.includes(id))),
        seen: Number((await store.seen.among(played)).size > 0),
        downloaded: Number(downloaded.some((id) => played.includes(current.get(id) ?? id))),
        position: Math.max(0, ...positions.map(({ positionMs }) => positionMs)),
      };
      // Compares only marks that were set: with { favorite: 1, position: 7 } recorded, a hidden or
      // seen title would not fail here.
      expect(found, `${title.path}${title.panelKey} after ${history.join(', ')}`).toMatchObject(
        Object.fromEntries(marks),
      );
    }
  }
}

/** While its sources disagree on a film's year, the library shows it twice. */
async function idsOf({ database }: Store, { kind, path, panelKey }: Title): Promise<string[]> {
  const rows = await database.driver.all<{ key: string }>(
    `SELECT DISTINCT canonical_key AS key FROM entries WHERE kind = ? AND (entry_key = ? OR instr(locator, ?) > 0)`,
    [kind, panelKey, path ? `streams.test/${path}` : '?'],
  );
  // The first two letters of the key, such as "mv" of "mv:…", are the prefix of the id.
  return rows.map(({ key }) => stableId(key.slice(0, 2), key));
}

function flip<T>(set: Set<T>, value: T): void {
  // Set.delete tells whether the value was there, so it is added only if there was nothing to
  // remove.
  if (!set.delete(value)) set.add(value);
}
