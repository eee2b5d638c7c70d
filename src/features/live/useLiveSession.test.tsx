/*
 * Checks which category wins between the stored session, an early choice and a failed read. Each
 * case holds the read open with its own promise, makes the choice if there is one, then settles
 * the read.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { GuideFilter, LiveSession } from '@/core/library';
import { type LiveChoices, useLiveSession } from './useLiveSession';

/**
 * Hoisted, since `vi.mock` runs before the file's ordinary constants are set. Keeping one
 * `services` object also matters: a new one on each render would run the hook's effect again.
 */
const { app, logger } = vi.hoisted(() => ({
  app: { services: { library: { session: vi.fn(), saveSession: async () => {} } } },
  logger: { warn: () => {} },
}));
vi.mock('@/state', () => ({ useApp: () => app, useLogger: () => logger }));

const STORED: Partial<LiveSession> = { category: 'sport', liveMode: 'guide', liveLanguages: [] };

let live: LiveChoices;
function Probe() {
  live = useLiveSession();
  return null;
}

// The second column is null for a read that fails, the third for no early choice.
test.each<[string, Partial<LiveSession> | null, GuideFilter | null, GuideFilter]>([
  ['opens on the stored category', STORED, null, 'sport'],
  ['keeps a choice made before the session is read', STORED, 'favorites', 'favorites'],
  ['opens on every channel when the session is unreadable', null, null, 'all'],
  ['keeps a choice made before the read fails', null, 'favorites', 'favorites'],
])('the live screen %s', async (_, stored, choice, category) => {
  const session = Promise.withResolvers<Partial<LiveSession>>();
  app.services.library.session.mockReturnValue(session.promise);
  createHookRoot()(<Probe />);
  expect(live.isReady).toBe(false);

  if (choice) act(() => live.chooseCategory(choice));
  await act(async () => (stored ? session.resolve(stored) : session.reject(new Error('unreadable'))));
  expect(live).toMatchObject({ isReady: true, category });
});
