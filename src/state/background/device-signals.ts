import { AppState, TextInput } from 'react-native';
import { networkMonitor } from '@/platform';
import type { FollowedStore } from '@/state/stores/value-store';
import { isAnythingOpen } from '@/ui';
import { createOnlineStore } from './online-store';

export const online = createOnlineStore(networkMonitor);

export const foreground: FollowedStore<boolean> = {
  get: () => AppState.currentState === 'active',
  subscribe(listener) {
    const subscription = AppState.addEventListener('change', listener);
    return () => subscription.remove();
  },
};

/** Whether the user is in the middle of something that a restart would lose, such as a form half filled in. */
export const isUserBusy = () => isAnythingOpen() || TextInput.State.currentlyFocusedInput() !== null;
