import { AppState } from 'react-native';
import { networkMonitor } from '@/platform';
import type { FollowedStore } from '@/state/stores/value-store';
import { createOnlineStore } from './online-store';

export const online = createOnlineStore(networkMonitor);

export const foreground: FollowedStore<boolean> = {
  get: () => AppState.currentState === 'active',
  subscribe(listener) {
    const subscription = AppState.addEventListener('change', listener);
    return () => subscription.remove();
  },
};
