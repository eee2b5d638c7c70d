import { openTestStore } from '@test/support/store';
import { expect, test } from 'vitest';
import { LibraryService } from '@/core/library';
import { Door } from '@/state/navigation/door';
import { RouteKeeper } from './route-keeper';

async function startWith(savedRoute: string | null) {
  const store = await openTestStore();
  const library = new LibraryService({ store, capabilities: () => ({ hevc: true, maxQuality: '4K' }) });
  await library.saveSession({ route: savedRoute });
  const door = new Door();
  const replaced: string[] = [];
  const keeper = new RouteKeeper({ library, door, replace: (route) => replaced.push(route) });
  return { library, door, replaced, keeper };
}

test.each([
  ['/', '/search', ['/search']],
  ['/', '/movie/abc', ['/movies']],
  ['/', '/serie/abc', ['/series']],
  ['/', '/channel/abc', ['/live']],
  ['/', '/movie/a/b', []],
  ['/', '/actus', []],
  ['/', '/', []],
  ['/', null, []],
  ['/live', '/settings', []],
])('started on %s with %s saved, it goes to %j and saves nothing', async (first, saved, expected) => {
  const { keeper, replaced, library } = await startWith(saved);
  await keeper.visit(first);
  expect(replaced).toEqual(expected);
  expect((await library.session()).route).toBe(saved);
});

test('a move made while the session is being read is not undone', async () => {
  const { keeper, replaced } = await startWith('/movies');
  await Promise.all([keeper.visit('/'), keeper.visit('/actus')]);
  expect(replaced).toEqual([]);
});

test('a notification that opens the app wins, even before it has navigated', async () => {
  const { keeper, replaced, door } = await startWith('/movies');
  const restoring = keeper.visit('/');
  void door.enter();
  await restoring;
  expect(replaced).toEqual([]);
});

test('the last restorable route is kept, next to what others save in the same moment', async () => {
  const { keeper, library } = await startWith(null);
  await keeper.visit('/');
  await Promise.all([
    keeper.visit('/live'),
    library.saveSession({ liveMode: 'guide' }),
    keeper.visit('/movie/abc'),
    keeper.visit('/actus'),
  ]);
  expect(await library.session()).toMatchObject({ route: '/movie/abc', liveMode: 'guide' });
});
