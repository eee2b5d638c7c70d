import type { Clock, DeviceCapabilities, Logger, TimeSlicer } from '@/core/base';
import type { Store } from '@/core/store';

export type LibraryDeps = {
  store: Store;
  capabilities: () => DeviceCapabilities;
  now?: Clock;
  slicer?: TimeSlicer;
  logger?: Logger;
  /** Read at every call, so that an unlock or its expiry shows at once. Without it, `hideAdult` decides. */
  adultUnlocked?: () => boolean;
};

export type LibraryContext = LibraryDeps & { now: Clock; slicer: TimeSlicer };
