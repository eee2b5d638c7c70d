/*
 * Translates the system's network state through `networkKindOf`, once on request or at each change
 * until the function returned by `watch` is called.
 */
import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';
import type { NetworkMonitor } from '@/core/downloads';
import { networkKindOf } from './network-kind';

export const networkMonitor: NetworkMonitor = {
  current: async () => networkKindOf(await getNetworkStateAsync()),
  watch(callback) {
    const subscription = addNetworkStateListener((state) => callback(networkKindOf(state)));
    return () => subscription.remove();
  },
};
