/*
 * Keeps secrets in the system's secure storage. On iOS, the shared option makes them readable only
 * while the device is unlocked.
 */
import * as SecureStore from 'expo-secure-store';
import type { SecretStore } from '@/core/device';

export function createSecretStore(): SecretStore {
  const options = { keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY };
  return {
    get: (key) => SecureStore.getItemAsync(key, options),
    set: (key, value) => SecureStore.setItemAsync(key, value, options),
    delete: (key) => SecureStore.deleteItemAsync(key, options),
  };
}
