/*
 * Drives three simulated devices through random edits, viewings, interrupted runs and network
 * faults, then checks that they agree and that no change was lost. `SETTINGS` gives each kind of
 * data a uniform `read` and `write`, so one rule can judge them all. `Household` performs the
 * steps while noting who did what, and at the end of each round it lets every device sync
 * undisturbed and compares the stores with its notes. What it finds becomes the starting point of
 * the next round. Last, the recorded traffic is searched for readable private words.
 */
import type { Cloud } from '@test/stand-ins/cloud';
import { Dice } from '@test/stand-ins/random';
import {
  channelId,
  interest,
  movieId,
  SYNC_PHRASE,
  SyncDevice,
  seriesId,
  startSyncCloud,
  TITLES,
} from '@test/support/sync-device';
import { expect, test } from 'vitest';
import { episodeId, HOUR_MS, MINUTE_MS } from '@/core/base';
import { writeSourceSecret } from '@/core/device';
import type { FavoriteType, PlaybackProgress, ProgressType } from '@/core/store';
import { editWatchlist, readWatchlist } from './items/watchlist';

const SEEDS = [1, 2, 3, 4];
const ROUNDS = 6;
const STEPS_PER_ROUND = 40;
/**
 * Counted from 0, so the third device arrives at the start of the third round, when the space
 * already has a history.
 */
const LATE_ROUND = 2;
const PASSWORD = 'S3cret-99';
const SHARED_TITLES = TITLES.filter((title) => title !== 'nuit');

/** One thing that the user can set. Its first value is the one it has on a new device. */
type Setting = {
  name: string;
  values: readonly unknown[];
  read(device: SyncDevice): Promise<unknown>;
  write(device: SyncDevice, value: unknown): Promise<unknown>;
};

/**
 * Six settings for each title and three preferences. Names beginning with `preference` matter:
 * `change` recognises by them what a newcomer may not set.
 */
const SETTINGS: Setting[] = [
  ...SHARED_TITLES.flatMap((title) => [
    favorite('live', channelId(title)),
    favorite('movie', movieId(title)),
    favorite('series', seriesId(title)),
    listed(movieId(title)),
    listed(seriesId(title)),
    envie(title),
  ]),
  preference('haptics', [true, false]),
  preference('showPredictions', [false, true]),
  preference('preferredLanguages', [['fr'], ['fr', 'en'], ['ar']]),
];

/**
 * One film and one episode per title. Viewings are judged by time and position, not by the rule
 * for settings.
 */
const WORKS = SHARED_TITLES.flatMap((title): { itemType: ProgressType; itemId: string }[] => [
  { itemType: 'movie', itemId: movieId(title) },
  { itemType: 'series-episode', itemId: episodeId(seriesId(title), 1, 2) },
]);

test.each(SEEDS)(
  'three devices end up alike, and lose nothing (seed %i)',
  { timeout: 120_000 },
  async (seed) => {
    const cloud = await startSyncCloud();
    // So small that most runs read several pages, and many find the space full and compact it.
    Object.assign(cloud.subjects.mailbox, { blobsPerPage: 2, maxBlobs: 6 });
    const first = await SyncDevice.joined(cloud, 'Salon');
    // Gives the first device a password to keep, so that the search for it in the traffic at the
    // end means something.
    await writeSourceSecret(first.secrets, 'a', {
      origin: { kind: 'xtream', baseUrl: 'http://tv.example', username: 'jean', password: PASSWORD },
      streamCredentials: null,
      epgUrl: null,
    });
    // This clock is just over an hour behind the service, and the late device's is as far ahead.
    // Timestamps from different devices can thus disagree by more than two hours with the real
    // order of events.
    const behind = await SyncDevice.joined(cloud, 'Cuisine', () => cloud.now() - HOUR_MS - 1);
    const household = new Household(cloud, new Dice(seed), [first, behind]);

    for (let round = 0; round < ROUNDS; round++) {
      if (round === LATE_ROUND)
        await household.welcome(await SyncDevice.open(cloud, 'Train', () => cloud.now() + HOUR_MS + 1));
      for (let step = 0; step < STEPS_PER_ROUND; step++) await household.step();
      await household.settleAndCheck();
    }

    // Proves that compaction took place. Without it, the small limits above would have tested
    // nothing.
    expect(cloud.requests.some(({ text }) => text.includes('replaceThrough'))).toBe(true);
    // Searches addresses, bodies and the decoded blobs, since base64 alone would hide a readable
    // word.
    const seen = cloud.requests.map(({ target, text }) => target + text + decodedBlob(text)).join();
    for (const word of [...SHARED_TITLES, PASSWORD, SYNC_PHRASE, 'Cuisine']) expect(seen).not.toContain(word);
  },
);

/** Acts at random, and remembers enough to know what every device must hold once they have all synced. */
class Household {
  /**
   * The value all devices held at the last check. It starts from each setting's first value, which
   * therefore has to be the real default.
   */
  private readonly agreed = new Map(SETTINGS.map((setting) => [setting, setting.values[0]]));
  /**
   * Changes made since the last check only, in the order they happened.
   */
  private changes: { setting: Setting; device: SyncDevice; value: unknown }[] = [];
  /**
   * Never cleared, unlike the changes: the winning viewing may date from an earlier round.
   */
  private readonly viewings: (PlaybackProgress & { watchedAt: number; device: SyncDevice })[] = [];
  /**
   * Set from the arrival until the first check that follows.
   */
  private newcomer: SyncDevice | null = null;

  constructor(
    private readonly cloud: Cloud,
    private readonly dice: Dice,
    private readonly devices: SyncDevice[],
  ) {}

  async welcome(device: SyncDevice): Promise<void> {
    this.devices.push(device);
    this.newcomer = device;
    // Acts before joining, so that the device brings data of its own to merge with those of the
    // space.
    for (let count = 0; count < 5; count++) await this.act(device);
    await device.sync.join(SYNC_PHRASE);
  }

  /**
   * Out of 100 steps, about 55 are plain actions, 27 are runs where the device fails or dies
   * partway, 9 are runs with an action in the middle of a call, and 9 are runs with one bad
   * network reply.
   */
  async step(): Promise<void> {
    const { dice } = this;
    const device = dice.pick(this.devices);
    if (dice.chance(0.55)) return this.act(device);
    if (dice.chance(0.6)) {
      await device.suffer(dice.pick(['fails', 'dies'] as const), dice.whole(0, 20), () => device.run());
      return;
    }
    if (dice.chance(0.5)) device.duringCall = () => this.act(device);
    else
      this.cloud.misbehave(
        dice.pick(['/v1/sync/pull', '/v1/sync/push'] as const),
        dice.pick(['cut', 'html', '500'] as const),
        1,
      );
    await device.run();
    // Both disturbances are removed even if the run never met them; otherwise they would spill
    // into a later step or into the final check.
    device.duringCall = null;
    this.cloud.behave();
  }

  async settleAndCheck(): Promise<void> {
    // Two passes, because a device that runs early in the first can't see what the later ones are
    // about to send. Each run must also succeed, now that nothing disturbs it.
    for (const device of [...this.devices, ...this.devices]) expect(await device.run()).toEqual({ ok: true });
    for (const setting of SETTINGS) await this.checkSetting(setting);
    for (const work of WORKS) await this.checkViewing(work);
    // Forgotten only after the checks, which have already carried the outcome over into `agreed`.
    this.changes = [];
    this.newcomer = null;
  }

  private async act(device: SyncDevice): Promise<void> {
    // Time moves before each action, so two actions on one device never share a timestamp.
    this.cloud.advance(this.dice.whole(1, 10) * MINUTE_MS);
    return this.dice.chance(0.3) ? this.watch(device) : this.change(device);
  }

  private async watch(device: SyncDevice): Promise<void> {
    const { history } = device.store;
    const work = this.dice.pick(WORKS);
    const positionMs = this.dice.whole(1, 90) * MINUTE_MS;
    // Uses the device's own clock, wrong as it may be, because that is the time the other devices
    // will receive.
    const watchedAt = device.now();
    await history.saveProgress({ ...work, positionMs, durationMs: 2 * HOUR_MS, updatedAt: watchedAt });
    await history.record({ ...work, variantId: null, watchedAt });
    // Reads back what the store really kept, which is what the others can be expected to hold. If
    // nothing was kept, the viewing isn't counted.
    const saved = await history.progress(work.itemType, work.itemId);
    if (saved) this.viewings.push({ ...saved, watchedAt, device });
  }

  private async change(device: SyncDevice): Promise<void> {
    const setting = this.dice.pick(SETTINGS);
    // Compared as text because some values are arrays. The current value is left out, so each
    // write is a real change; `favorite` depends on this, since it can only toggle.
    const current = JSON.stringify(await setting.read(device));
    const value = this.dice.pick(setting.values.filter((other) => JSON.stringify(other) !== current));
    // A newcomer can't remove what it hasn't received yet, and its preferences give way to the space's.
    if (device === this.newcomer && (value === setting.values[0] || setting.name.startsWith('preference')))
      return;
    await setting.write(device, value);
    this.changes.push({ setting, device, value });
  }

  /**
   * Untouched, a setting stays. Changed on one device, the last change wins. Changed on several, one of the
   * changes wins.
   */
  private async checkSetting(setting: Setting): Promise<void> {
    const changes = this.changes.filter((change) => change.setting === setting);
    const values = [this.agreed.get(setting), ...changes.map(({ value }) => value)];
    // Counts devices, not changes: three edits on one device are still uncontested.
    const isContested = new Set(changes.map(({ device }) => device)).size > 1;
    const [held, ...others] = await Promise.all(this.devices.map(setting.read));
    // `values` starts with the agreed value. Take false agreed, then true and false written: by
    // one device, only the last entry, false, is accepted; by two devices, either written value
    // is, but not the old one as such. With no change, the last entry is the agreed value itself.
    expect(values.slice(isContested ? 1 : -1), setting.name).toContainEqual(held);
    expect(others, setting.name).toEqual(others.map(() => held));
    this.agreed.set(setting, held);
  }

  /** The latest viewing wins. After a jump back, the other devices may stay 30 s before an earlier position. */
  private async checkViewing({ itemType, itemId }: (typeof WORKS)[number]): Promise<void> {
    // Sorted by the time each device gave, so the latest is the one with the highest timestamp,
    // not always the last one performed.
    const viewings = this.viewings
      .filter((one) => one.itemId === itemId)
      .sort((a, b) => b.updatedAt - a.updatedAt);
    const [latest] = viewings;
    const watchedAt = latest && Math.max(...viewings.map((one) => one.watchedAt));
    // If the winning device went to 40 min and then back to 10, the others may hold 10 min, or 39
    // min 30 s. An earlier position of 5 min gives 10 again, as the lower bound is the latest
    // position.
    const positions = viewings
      .filter(({ device }) => device === latest?.device)
      .map(({ positionMs }) => Math.max(latest?.positionMs ?? 0, positionMs - 30_000));
    for (const { store } of this.devices) {
      const progress = await store.history.progress(itemType, itemId);
      const watched = (await store.history.recent(itemType)).find((row) => row.itemId === itemId);
      // For a work nobody has watched, both sides are undefined, so this also checks that no row
      // has appeared from nowhere.
      expect([progress?.updatedAt, watched?.watchedAt]).toEqual([latest?.updatedAt, watchedAt]);
      if (progress) expect(positions).toContain(progress.positionMs);
    }
  }
}

/**
 * `write` ignores the value it is given and flips the current state, so it must only be called
 * with the opposite of what the device holds.
 */
function favorite(type: FavoriteType, id: string): Setting {
  return {
    name: `favourite ${id}`,
    values: [false, true],
    read: ({ store }) => store.favorites.has(type, id),
    write: ({ store, now }) => store.favorites.toggle(type, id, now()),
  };
}

function listed(id: string): Setting {
  return {
    name: `watch list ${id}`,
    values: [false, true],
    read: async ({ store }) => (await readWatchlist(store.kv)).includes(id),
    write: ({ store }, isListed) =>
      isListed ? editWatchlist(store.kv, [id]) : editWatchlist(store.kv, [], [id]),
  };
}

/**
 * Has three states: null is an interest that doesn't exist, while true and false are an existing
 * one with its notification on or off.
 */
function envie(label: string): Setting {
  const { id } = interest(label);
  return {
    name: id,
    values: [null, true, false],
    read: async ({ store }) => (await store.interests.get(id))?.notify ?? null,
    write: ({ store }, notify) =>
      notify === null
        ? store.interests.remove(id)
        : store.interests.upsert(interest(label, { notify: notify === true })),
  };
}

/**
 * The first of `values` must be the preference's default, since `agreed` starts from it.
 */
function preference(key: 'haptics' | 'showPredictions' | 'preferredLanguages', values: unknown[]): Setting {
  return {
    name: `preference ${key}`,
    values,
    read: async ({ store }) => (await store.kv.preferences())[key],
    write: ({ store }, value) => store.kv.updatePreferences({ [key]: value }),
  };
}

/**
 * Yields one character per byte, so plain ASCII words inside a blob would be found by the search.
 * A request without a blob adds nothing.
 */
function decodedBlob(requestText: string): string {
  return atob(/"blob":"([^"]*)"/.exec(requestText)?.[1] ?? '');
}
