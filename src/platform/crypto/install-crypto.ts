import { install } from 'react-native-quick-crypto';

/** The phone's script engine has no `crypto` global of its own. */
export function installCrypto(): void {
  install();
}
