import type { FailureKind, Logger, TaskQueue, TimeSlicer } from '@/core/base';
import type { SecretStore } from '@/core/device';
import type { Connectivity, HttpClient } from '@/core/sources';
import type { Store } from '@/core/store';

export type GuideDeps = {
  store: Store;
  secrets: SecretStore;
  http: HttpClient;
  connectivity?: Connectivity | null;
  now: () => number;
  /** Called again by every step, because the very first import runs with a larger budget. */
  slicer: () => TimeSlicer;
  logger: Logger;
  /** Shared by all imports: two may run at once, and links from an older reading must not be written last. */
  relinks: TaskQueue;
};

export type GuideProgress = { stage: 'epg'; done: number; total: number | null };

export type GuideProgressListener = (progress: GuideProgress) => void;

/** `matchedChannels` is 0 until the caller fills it in from `relinkGuide`. */
export type GuideOutcome = { programs: number; matchedChannels: number; failure: FailureKind | null };

export type PanelGuideOutcome = { programs: number; channels: number };
