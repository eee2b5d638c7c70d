/*
 * Runs the player's actions against a test player, then follows them into the list of controls and
 * its split between the row and the menu. Each test gets its own player and a full set of stubbed
 * dependencies from playing(), and replaces only those it is about. The order of the speeds is
 * checked on its own at the end.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { expect, test, vi } from 'vitest';
import { type PlayRequest, silentLogger } from '@/core/base';
import { controlList, nextRate, rowCapacity, splitControls } from './controls/control-list';
import { createPlayerActions, type PlayerActionsDeps } from './player-actions';
import { playerViewOf } from './player-view';

/**
 * The first variant is the one that starts, so picking 'hd.ts' is a real change.
 */
const TF1 = requestOf('live', 'tf1', 'fhd.ts', 'hd.ts');
const FILM = requestOf('movie', 'film', 'film.mp4');
const NO_INFO = { channel: null, variants: [] };
const TF1_INFO = { channel: decoratedChannel('tf1'), variants: TF1.variants.map((variant) => ({ variant })) };

/**
 * The view is a snapshot taken once the stream has started. The request is compared by identity:
 * anything but TF1 itself gets no channel, and pickVariant then returns at once. Changes are
 * spread last, so they win over the defaults.
 */
async function playing(request: PlayRequest, changes: Partial<PlayerActionsDeps> = {}) {
  const { player, clock, start } = createTestPlayer();
  await start(request);
  const deps: PlayerActionsDeps = {
    player,
    view: playerViewOf(player.getState()),
    info: request === TF1 ? TF1_INFO : NO_INFO,
    route: { kind: 'here', blocked: null },
    library: { toggleFavorite: async () => true },
    playback: { requestFor: async () => request },
    pictureInPicture: { supported: () => true, enter: vi.fn() },
    canZap: true,
    epg: { open: false, toggle: vi.fn() },
    logger: silentLogger,
    zap: vi.fn(),
    refresh: vi.fn(),
    toast: vi.fn(),
    minimize: vi.fn(),
    closePopover: vi.fn(),
    openChannelSheet: vi.fn(),
    openSources: vi.fn(),
    ...changes,
  };
  return { ...deps, clock, start, actions: createPlayerActions(deps) };
}

test('a picked version plays and is announced', async () => {
  const { actions, player, clock, toast } = await playing(TF1);
  // The clock has to move while the pick is pending, so the two are awaited together.
  await Promise.all([actions.pickVariant('hd.ts'), clock.advance(5000)]);
  expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'hd.ts' });
  expect(toast).toHaveBeenCalledExactlyOnceWith('Source modifiée');
});

test('a pick that a zap has overtaken plays nothing and says nothing', async () => {
  // Held open by hand, so that the zap falls between asking for the sources and getting them.
  const asked = Promise.withResolvers<PlayRequest>();
  const { actions, player, start, toast } = await playing(TF1, {
    playback: { requestFor: () => asked.promise },
  });
  const picking = actions.pickVariant('hd.ts');
  await start(requestOf('live', 'm6', 'm6.ts'));
  // The answer is for tf1 while m6 is playing, so the pick is stale.
  asked.resolve(TF1);
  await picking;
  expect(player.getState().item?.id).toBe('m6');
  expect(toast).not.toHaveBeenCalled();
});

test('a favourite or a source that could not be changed says so, and the stream goes on', async () => {
  // Both actions catch the rejection themselves, or the awaits below would throw.
  const fail = () => Promise.reject(new Error('disk full'));
  const failing = { library: { toggleFavorite: fail }, playback: { requestFor: fail } };
  const { actions, player, toast } = await playing(TF1, failing);
  await actions.toggleFavorite();
  await actions.pickVariant('hd.ts');
  expect(vi.mocked(toast).mock.calls.map(([text]) => text)).toEqual([
    'Favori non modifié',
    'Source non modifiée',
  ]);
  expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'fhd.ts' });
});

test('only a channel with neighbours can be zapped', async () => {
  expect((await playing(TF1)).actions.zap).not.toBeNull();
  expect((await playing(TF1, { canZap: false })).actions.zap).toBeNull();
  // Neighbours aren't enough: canZap is true here, but a film isn't live.
  expect((await playing(FILM)).actions.zap).toBeNull();
});

/**
 * Away from this device there is no picture in picture, so 'pip' is missing from that row's
 * expected list.
 */
const CASTING = { route: { kind: 'cast', device: null } } as const;

// The columns are the name, the request, the changed dependencies, the screen's width, whether the
// stream is behind its edge, and the result. The bar parts the row from the menu, and either side
// may be empty. Of a film's seven controls, one fits in the row at 360, five at 915 and all at
// 1100.
test.each([
  ['a channel, upright', TF1, {}, 412, false, 'guide mute | subtitles audio source sleep pip health'],
  ['a channel behind its edge', TF1, {}, 412, true, ' | guide mute subtitles audio source sleep pip health'],
  ['a film on a narrow phone', FILM, {}, 360, false, 'mute | subtitles audio rate sleep pip health'],
  ['a film on a television', FILM, CASTING, 412, false, 'mute subtitles | audio rate sleep health'],
  ['a film, turned', FILM, {}, 915, false, 'mute subtitles audio rate sleep | pip health'],
  ['a film on a wide tablet', FILM, {}, 1100, false, 'mute subtitles audio rate sleep pip health | '],
])('the row and the menu of %s', async (_, request, changes, width, behind, expected) => {
  const { view, info, actions } = await playing(request, changes);
  const controls = controlList({ view, info, actions, popover: null, setPopover: vi.fn() }, null);
  const { row, more } = splitControls(
    controls,
    rowCapacity({ compact: width <= 640, width, behind, hasTvButton: true }),
  );
  expect([row, more].map((part) => part.map(({ id }) => id).join(' ')).join(' | ')).toBe(expected);
});

test('the speed goes round, and comes back to 1 from a speed that isn’t offered', () => {
  // 0.75 is the last of the round, and 3 isn't in it. Both lead to 1.
  expect([1, 1.25, 1.5, 2, 0.75, 3].map(nextRate)).toEqual([1.25, 1.5, 2, 0.75, 1, 1]);
});
