/*
 * Loads one title under a filter, then switches to a filter whose read never ends, and checks
 * which titles the hook still gives. The service is a stub, while the paging and last-known hooks
 * are the real ones.
 */
import { poster } from '@test/support/posters';
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { type CatalogueFilter, NO_FILTER } from '@/features/catalogue/filter/catalogue-filter';
import { usePosterPages } from './usePosterPages';

/** A filtered list resolves at once; the whole catalogue never does. */
const vod = {
  list: (_: string, { genre, adult }: CatalogueFilter) =>
    genre || adult ? Promise.resolve([poster('first')]) : new Promise(() => {}),
};

vi.mock('@/ui', () => import('@/ui/data/useLastKnown'));
vi.mock('@/state/app-context', () => ({ useApp: () => ({ services: { vod }, version: 0 }) }));
vi.mock('@/state/useLogger', () => ({ useLogger: () => ({ warn() {} }) }));
vi.mock('@/state', async () => ({
  ...(await import('@/state/paging/usePagedList')),
  useVodLanguagesVersion: () => 0,
}));

let ids: string[] = [];

function Probe({ filter }: { filter: CatalogueFilter }) {
  ids = usePosterPages('series', filter).items.map(({ id }) => id);
  return null;
}

test.each([
  ['those of a genre stay', { genre: 'Drame' }, ['first']],
  ['adult ones go at once', { adult: true }, []],
])('while the titles of the next filter load, %s', async (_, narrowing, expected) => {
  // Both draws share one root: a new one would mount a fresh probe, with no earlier titles to
  // hold.
  const draw = createHookRoot();

  await act(async () => draw(<Probe filter={{ ...NO_FILTER, ...narrowing }} />));
  expect(ids).toEqual(['first']);
  // This read stays pending, so `ids` now shows what the hook holds and not a result.
  await act(async () => draw(<Probe filter={NO_FILTER} />));
  expect(ids).toEqual(expected);
});
