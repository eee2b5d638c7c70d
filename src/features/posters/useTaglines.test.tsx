/*
 * Checks how `useTagline` moves from stored taglines to fetched ones, with a probe component that
 * copies the hook's result into a variable. The fake cloud answers stored taglines at once, but
 * holds every fetch open until a test settles it. The list of fetches is shared by both tests, so
 * their order matters.
 */
import { poster } from '@test/support/posters';
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { useTagline } from './useTaglines';

const asked: PromiseWithResolvers<Map<string, string>>[] = [];
const cloudAi = {
  cachedTaglines: async (keys: string[]) => new Map(keys.map((key) => [key, `stored for ${key}`])),
  taglines() {
    const answer = Promise.withResolvers<Map<string, string>>();
    asked.push(answer);
    return answer.promise;
  },
};

let returns = 0;

vi.mock('@/state', () => ({
  useApp: () => ({ services: { cloudAi } }),
  useLogger: () => ({ warn() {} }),
  useReturnCount: () => returns,
}));

let shown: string | undefined;

function Probe({ id }: { id: string }) {
  shown = useTagline(poster(id));
  return null;
}

test('the stored tagline shows first, and neither a late answer nor a failure takes it away', async () => {
  const draw = createHookRoot();
  const show = (id: string) => act(async () => draw(<Probe id={id} />));

  await show('a');
  expect(shown).toBe('stored for movie:a');

  await show('b');
  // The first fetch was for `a`, which is no longer on screen, so its answer must be dropped.
  await act(async () => asked[0]?.resolve(new Map([['movie:a', 'late']])));
  await act(async () => asked[1]?.reject(new Error('offline')));
  expect(shown).toBe('stored for movie:b');

  await show('c');
  await act(async () => asked[2]?.resolve(new Map([['movie:c', 'fresh']])));
  expect(shown).toBe('fresh');
});

test('a screen that returns to the front asks again, as the AI may have been switched on', async () => {
  const draw = createHookRoot();
  const show = () => act(async () => draw(<Probe id="d" />));
  await show();
  returns++;
  await show();
  await act(async () => asked.at(-1)?.resolve(new Map([['movie:d', 'fresh']])));
  expect(shown).toBe('fresh');
  // Three fetches come from the first test (a, b, c) and two from this one, before and after the
  // return.
  expect(asked).toHaveLength(5);
});
