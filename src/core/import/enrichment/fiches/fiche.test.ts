/*
 * Checks, on a scripted panel and a test library with a clock set by hand, how a film's fiche and
 * trailer are fetched, cached and copied onto the film. The trailer is read through the importer,
 * to show that it shares its cache with the fiche.
 */
import { openTestLibrary, panelDraft } from '@test/support/library';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { ANY_WORK } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { readFiche } from './fiche';
import { rememberTrailer, TRAILER_CACHE_MAX, TRAILER_TTL_MS, trailerCacheKey } from './trailers';

const DETAILS = {
  info: { director: 'Anne Morel', cast: 'Luc Favre, Inès Roy', youtube_trailer: 'abcdefghijk' },
};
const FICHE = { directors: ['Anne Morel'], cast: ['Luc Favre', 'Inès Roy'], trailerId: 'abcdefghijk' };

async function setUp(filmFields = {}) {
  const panel = new ScriptedPanel();
  panel.addFilm(1, 'Marée', filmFields);
  panel.details.set(1, DETAILS);
  const clock = { time: Date.UTC(2026, 0, 1) };
  const now = () => clock.time;
  const deps = { ...(await openTestLibrary({ http: panel.http, now })), now, slicer: undefined };
  await deps.importer.addSource(panelDraft(panel));
  // With no terms this gives the first film of the library, which here is the only one.
  const find = async (...terms: string[]) =>
    (await deps.store.vod.list('movie', ANY_WORK, { terms }))[0]?.movie;
  const id = (await find())?.id ?? '';
  return { deps, panel, clock, id, find, read: () => readFiche(deps, 'movie', id) };
}

test('a fiche costs one call a month, and makes the film findable by its people', async () => {
  const { deps, panel, clock, id, find, read } = await setUp();
  expect(await read()).toEqual(FICHE);
  expect(await find('ines roy')).toMatchObject({ directors: FICHE.directors, cast: FICHE.cast });

  clock.time += TRAILER_TTL_MS - 1;
  // Still fresh one millisecond before the limit. The trailer costs no call of its own, since
  // fetching the fiche has stored it too.
  expect([await read(), await deps.importer.vodTrailer('movie', id)]).toEqual([FICHE, FICHE.trailerId]);
  expect(panel.asked).toEqual([1]);
  clock.time++;
  panel.details.delete(1);
  // The record has now reached its full age, so the panel is asked again, and an empty answer is a
  // valid fiche that gets cached.
  expect(await read()).toEqual({ directors: [], cast: [], trailerId: null });

  panel.details.set(1, DETAILS);
  // The empty fiche is now stamped one millisecond in the future. It doesn't count as fresh, so
  // the panel is asked once more.
  clock.time--;
  expect(await read()).toEqual(FICHE);
});

test('a film is still found by its people once it was played', async () => {
  const { deps, id, find, read } = await setUp();
  await read();
  const [{ id: variantId = '' } = {}] = await deps.store.vod.versions(
    (await deps.store.vod.canonicalKey('movie', id)) ?? '',
    'movie',
  );
  expect(await deps.importer.notePlaybackTracks(variantId, ['fr'], [])).toBe(true);
  expect(await find('ines roy')).toMatchObject({ audioLanguages: ['fr'], directors: FICHE.directors });
});

test('a film keeps the credits it has', async () => {
  const { find, read } = await setUp({ director: 'Paul Nau' });
  await read();
  // The panel's fiche names another director, but people are copied only onto a work that has
  // neither directors nor cast.
  expect(await find()).toMatchObject({ directors: ['Paul Nau'] });
});

test('a failed call is not remembered', async () => {
  const { deps, panel, id, read } = await setUp();
  panel.details.set(1, 500);
  expect([await read(), await deps.importer.vodTrailer('movie', id)]).toEqual([null, null]);
  panel.details.set(1, DETAILS);
  // Had the failure been stored as "no trailer", this first call would still answer null.
  expect([await deps.importer.vodTrailer('movie', id), await read()]).toEqual([FICHE.trailerId, FICHE]);
});

test('nothing is asked or remembered while a panel’s new address awaits its import', async () => {
  const { deps, panel, id, read } = await setUp();
  const [{ id: sourceId = '' } = {}] = await deps.store.sources.list();
  const key = `ivro.source.${sourceId}`;
  const secret = `${await deps.secrets.get(key)}`;
  // The stored address no longer matches the one the film was imported from, so the film counts as
  // moved and both reads stop before the network.
  await deps.secrets.set(key, secret.replaceAll('panel.test', 'mistyped.test'));
  expect([await read(), await deps.importer.vodTrailer('movie', id), panel.asked]).toEqual([null, null, []]);
  await deps.secrets.set(key, secret);
  expect([await deps.importer.vodTrailer('movie', id), await read()]).toEqual([FICHE.trailerId, FICHE]);
});

test('the oldest trailer makes room', async () => {
  const { deps, clock } = await setUp();
  // The bound is inclusive, so this writes one record more than the cache keeps. The ticking clock
  // gives each its own stamp, which makes '0' the oldest.
  for (let index = 0; index <= TRAILER_CACHE_MAX; index++, clock.time++)
    await rememberTrailer(deps, 'movie', `${index}`, null);
  const cached = await deps.store.kv.withPrefix('trailer:');
  expect([cached.size, cached.has(trailerCacheKey('movie', '0'))]).toEqual([TRAILER_CACHE_MAX, false]);
});
