/*
 * Plays random histories of two downloaded films and checks that a file which expired had its
 * warning about a day before. Each history draws its steps from a seeded generator, so a failure
 * can be replayed from the seed in its message. After each step the downloads are swept and the
 * view is read; an expired film is checked, then downloaded again so that the history goes on.
 */
import { createTestDownloads } from '@test/support/test-downloads';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS, seededRandom } from '@/core/base';

const HISTORIES = Number(process.env.DOWNLOAD_HISTORIES ?? 10);
const STEPS = 60;
const FILMS = ['a', 'b'];
/** A warning that is due at once rings a few seconds later. */
const A_DAY_BEFORE_MS = DAY_MS - 5000;

test('whatever is watched, chosen and left closed for weeks, no file goes without a warning a day before', async () => {
  let deletions = 0;
  for (let seed = 1; seed <= HISTORIES; seed++) deletions += await liveThrough(seed);
  // Guards against a test that passes because nothing expired: 10 histories need at least 11
  // deletions.
  expect(deletions).toBeGreaterThan(HISTORIES);
});

/** Returns how many files were deleted, each of which is downloaded again. */
async function liveThrough(seed: number): Promise<number> {
  const world = await createTestDownloads();
  const { store, clock, device, notifications, wait } = world;
  let { downloads } = world;
  const random = seededRandom(seed);
  const draw = <Choice>(choices: readonly Choice[]) =>
    choices[Math.floor(random() * choices.length)] as Choice;

  // Half watched or watched to the end, out of a length of 100.
  const leaveAt = (itemId: string, updatedAt: number) =>
    store.history.saveProgress({
      itemType: 'movie',
      itemId,
      positionMs: draw([50, 100]),
      durationMs: 100,
      updatedAt,
    });
  const steps: ((itemId: string) => unknown)[] = [
    async (itemId) => {
      const player = { liveRetry: false, variantId: `dl:${itemId}`, itemId };
      // The film counts as playing during the wait and the optional sweep. Its progress is saved
      // before the player goes idle.
      downloads.onPlayerState({ ...player, status: 'playing' });
      await wait(draw([MINUTE_MS, 2 * HOUR_MS]));
      if (draw([true, false])) await downloads.sweep();
      await leaveAt(itemId, clock.now());
      downloads.onPlayerState({ ...player, status: 'idle' });
    },
    // On another device.
    (itemId) => leaveAt(itemId, clock.now() - draw([HOUR_MS, 3 * DAY_MS])),
    (itemId) => downloads.keep(itemId, draw([true, false, false])),
    () => downloads.setSettings({ afterDays: draw([7, 14, 30, null]) }),
    () => downloads.setSettings({ afterWatching: draw([true, true, false]) }),
    async () => {
      downloads.stop();
      await wait(draw([HOUR_MS, 20 * HOUR_MS, 3 * DAY_MS, 9 * DAY_MS]));
      // The steps read this variable when they run, so later ones act on the relaunched instance.
      downloads = await world.launch();
    },
    () => wait(draw([1000, HOUR_MS, DAY_MS])),
  ];

  let deletions = 0;
  /** How many warnings had rung when the list last promised the film more than two days. */
  const rungBefore = new Map<string, number>();
  for (const film of FILMS) await world.download(film);
  for (let step = 0; step < STEPS; step++) {
    await draw(steps)(draw(FILMS));
    await downloads.sweep();
    for (const { row, expiry } of downloads.getView().items) {
      const { itemId, status, expiredAt } = row;
      if (status === 'expired') {
        // Only warnings that rang after the last long promise count. An empty id after the prefix
        // stands for a warning shared by several films.
        const warning = notifications.rung
          .slice(rungBefore.get(itemId))
          .find(({ target }) => target.channelId === 'dl:' || target.channelId === `dl:${itemId}`);
        // Without a warning the result is minus infinity, which fails the check below.
        const warnedForMs = (expiredAt ?? 0) - (warning?.at ?? Number.POSITIVE_INFINITY);
        expect(warnedForMs, `history ${seed}`).toBeGreaterThanOrEqual(A_DAY_BEFORE_MS);
        deletions++;
        await downloads.retry(itemId);
        await wait(0);
        await device.deliver();
      }
      if (!expiry || expiry.at > clock.now() + 2 * DAY_MS) rungBefore.set(itemId, notifications.rung.length);
    }
  }
  return deletions;
}
