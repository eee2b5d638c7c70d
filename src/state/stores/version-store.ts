/*
 * Keeps a count that each bump raises by one, so that its listeners are notified.
 */
import { createValueStore, type FollowedStore } from './value-store';

export type VersionStore = FollowedStore<number> & { bump(): void };

export function createVersionStore(): VersionStore {
  const { get, set, subscribe } = createValueStore(0);
  return { get, subscribe, bump: () => set(get() + 1) };
}
