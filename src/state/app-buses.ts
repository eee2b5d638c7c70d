import { createBus } from './stores/bus';

/** What screens ask of the rewards overlay. */
export type RewardEvent =
  { type: 'check' } | { type: 'rain'; emojis: readonly string[] } | { type: 'wave'; on: boolean };

export const { subscribe: onReward, emit: emitReward } = createBus<RewardEvent>();

/** The settings of nearby events were saved. Their place also decides the region and the season. */
export const { subscribe: onEventsChanged, emit: notifyEventsChanged } = createBus();
