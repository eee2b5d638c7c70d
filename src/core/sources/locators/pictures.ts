import type { StreamCredentials } from '@/core/base';
import type { RawEntry } from '@/core/sources/snapshot';
import { carriesPassword } from './to-locator';

/** Pictures are loaded from their address as it is stored, so one that needs the password is dropped. */
export function storablePicture(address: string | null, account: StreamCredentials | null): string | null {
  return address && account && carriesPassword(address, account) ? null : address;
}

export function dropAccountPictures(entry: RawEntry, account: StreamCredentials | null): void {
  const { extra } = entry;
  entry.logoUrl = storablePicture(entry.logoUrl, account);
  if (extra.backdrop && !storablePicture(extra.backdrop, account)) delete extra.backdrop;
}
