import { expect, test, vi } from 'vitest';
import { type OpenerDeps, openShortcut, type Shortcut } from './open-shortcut';

vi.mock('@/state', () => ({ door: { announce() {} } }));

test.each<[string, Shortcut, boolean, string[]]>([
  ['a channel', { chaine: 'tf1' }, true, ['/live', 'plays tf1']],
  ['a channel, for a user who has gone back meanwhile,', { chaine: 'tf1' }, false, []],
  ['the last channel', { reprendre: '1' }, true, ['/live', 'plays last']],
  ['the last channel, for a user who has gone back meanwhile,', { reprendre: '1' }, false, []],
])('a link to %s', async (_, link, isWanted, expected) => {
  const done: string[] = [];
  const deps = {
    services: {
      shortcuts: {
        resolveChannel: async (id: string) => ({ kind: 'channel', channel: { id } }),
        resume: async () => ({ kind: 'live', channelId: 'last' }),
      },
      library: { channel: async (id: string) => ({ id }) },
    },
    playChannel: async ({ id }: { id: string }) => void done.push(`plays ${id}`),
    replace: (route: string) => void done.push(route),
    toast: (text: string) => void done.push(text),
    isWanted: () => isWanted,
  } as unknown as OpenerDeps;
  await openShortcut(link, deps);
  expect(done).toEqual(expected);
});
