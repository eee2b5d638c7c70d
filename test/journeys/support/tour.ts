import { SAMPLE_ROOM_CODE } from '@test/stand-ins/cloud';
import { fixturesBetween } from '@test/stand-ins/fixtures';
import { matchIdOf } from '@test/stand-ins/scores/schedule';
import { ROUTES } from '@test/support/routes';
import type { Page } from 'playwright-core';
import { DAY_MS } from '@/core/base';
import { matchPath } from '@/core/sports';
import { appOf } from './app-context';
import { PHONE_VIEWPORT, SMALLEST, TURNED } from './browser';

export const SIZES = [TURNED, { width: 800, height: 1280 }, PHONE_VIEWPORT, SMALLEST];

/** Pages that share a route with another. */
const VIEWS = [
  '/actus?tab=tech',
  '/actus?tab=bons-plans',
  '/actus?tab=bourse',
  '/library?tab=history',
  '/search?q=mar',
  '/sources?add=1',
  `/pronostics?salon=${SAMPLE_ROOM_CODE}`,
  '/nulle-part',
];

/** A path for every route. Those that take an id get one of the library, or an unknown one when it has none. */
export async function everyPath(page: Page): Promise<string[]> {
  const [fixture] = fixturesBetween(Date.now(), Date.now() + DAY_MS);
  const app = await appOf(page);
  const ids: Record<string, string | null | undefined> = {
    service: 'netflix',
    match: fixture && matchPath(matchIdOf(fixture))?.split('/').at(-1),
    ...(await app.evaluate(async ({ services: { library, vod, events } }) => {
      const [movie] = await vod.list('movie', { query: 'Astralis' });
      return {
        channel: (await library.liveChannels({ limit: 1 }))[0]?.id,
        movie: movie?.id,
        serie: (await vod.list('series', { query: 'Les Dormants' }))[0]?.id,
        person: movie && (await vod.fiche('movie', movie.id))?.directors[0],
        evenements: (await events.nearby())?.feed.events[0]?.id,
      };
    })),
  };
  const fill = (_: string, route: string) => `/${route}/${encodeURIComponent(ids[route] ?? 'inconnu')}`;
  return [...ROUTES.map((route) => route.replace(/^\/(\w+)\/\[\w+\]$/, fill)), ...VIEWS];
}

/** Opens a path in the running app, as the browser's own history buttons do. It works offline. */
export function openInApp(page: Page, path: string): Promise<void> {
  return page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}
