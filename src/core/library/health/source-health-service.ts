import { type Clock, systemClock } from '@/core/base';
import { readSourceSecret, type SecretStore } from '@/core/device';
import { isCutOff } from '@/core/import';
import { PASS_TOKEN } from '@/core/sources';
import { DeadChannelsRepository, type Source, SourcesRepository, type Store } from '@/core/store';
import { type DeadChannelsSummary, summariseDeadChannels } from './dead-channels';
import { type AccountDescription, describeAccount } from './describe-account';
import { describeLastSync } from './describe-last-sync';
import type { HealthLine } from './health-line';
import { type HealthNotice, healthNotice } from './health-notice';

export type SourceHealthCard = {
  sourceId: string;
  name: string;
  /** The place in the priority order, from 1. */
  rank: number;
  canMoveUp: boolean;
  canMoveDown: boolean;
  /** null for a playlist. */
  account: AccountDescription | null;
  lastSync: HealthLine;
  /** Those that are not hidden yet. */
  dead: DeadChannelsSummary | null;
  hiddenCount: number;
  /** Its link or account is missing on this device, as after a move to a new phone. */
  isLocked: boolean;
};

type SourceHealthDeps = { store: Store; secrets: SecretStore; now?: Clock };

const CUT_OFF: HealthLine = { text: 'Dernière synchronisation : interrompue', severity: 'warn' };

/** How each source is doing, and what the user can do about it. */
export class SourceHealthService {
  private readonly store: Store;
  private readonly secrets: SecretStore;
  private readonly now: Clock;
  private readonly deadChannels: DeadChannelsRepository;

  constructor({ store, secrets, now = systemClock }: SourceHealthDeps) {
    this.store = store;
    this.secrets = secrets;
    this.now = now;
    this.deadChannels = new DeadChannelsRepository(store.database);
  }

  /** Every source, enabled or not, in priority order. */
  async overview(): Promise<SourceHealthCard[]> {
    const now = this.now();
    const sources = await this.store.sources.list();
    return Promise.all(sources.map((source, index) => this.cardOf(source, index, sources.length, now)));
  }

  async cardOf(source: Source, index: number, sourceCount: number, now: number): Promise<SourceHealthCard> {
    const [dead, hiddenCount, isLocked] = await Promise.all([
      this.deadChannels.find(source.id, now),
      this.deadChannels.hiddenCount(source.id),
      this.isLocked(source),
    ]);
    return {
      sourceId: source.id,
      name: source.name,
      rank: index + 1,
      canMoveUp: index > 0,
      canMoveDown: index < sourceCount - 1,
      account: describeAccount(source.account, now),
      lastSync: isCutOff(source) ? CUT_OFF : describeLastSync(source),
      dead: summariseDeadChannels(dead, now),
      hiddenCount,
      isLocked,
    };
  }

  async homeNotice(): Promise<HealthNotice | null> {
    return healthNotice(await this.store.sources.list(), this.now());
  }

  /** False when the source is unknown or already at that end. Two quick taps move it twice. */
  moveSource(sourceId: string, direction: 'up' | 'down'): Promise<boolean> {
    return this.store.database.transaction(async (_, joined) => {
      const sources = new SourcesRepository(joined);
      const ids = (await sources.list()).map(({ id }) => id);
      const from = ids.indexOf(sourceId);
      const to = from + (direction === 'up' ? -1 : 1);
      const neighbour = ids[to];
      if (from < 0 || neighbour === undefined) return false;
      ids[from] = neighbour;
      ids[to] = sourceId;
      await sources.setPriorities(ids);
      return true;
    });
  }

  /** Returns how many it hid. */
  async hideDeadChannels(sourceId: string): Promise<number> {
    const ids = (await this.deadChannels.find(sourceId, this.now())).map(({ channelId }) => channelId);
    if (ids.length > 0) await this.deadChannels.hide(sourceId, ids);
    return ids.length;
  }

  showHiddenChannels(sourceId: string): Promise<void> {
    return this.deadChannels.restore(sourceId);
  }

  /** null unless playback had to leave one source for another. */
  async failoverNotice(
    failedVariantIds: readonly string[],
    playingVariantId: string,
  ): Promise<string | null> {
    if (failedVariantIds.length === 0) return null;
    const sourceIds = await this.store.sources.sourceIdsOfEntries([...failedVariantIds, playingVariantId]);
    const playingId = sourceIds.get(playingVariantId);
    if (playingId === undefined || [...sourceIds.values()].every((id) => id === playingId)) return null;
    const source = await this.store.sources.get(playingId);
    return source?.name ? `Basculé sur ${source.name}` : null;
  }

  /** A picked file is only missed where its streams need the account that it named. */
  private async isLocked({ id, type }: Source): Promise<boolean> {
    if (await readSourceSecret(this.secrets, id)) return false;
    return type !== 'm3u-file' || (await this.store.library.locatorContaining(id, PASS_TOKEN)) !== null;
  }
}
