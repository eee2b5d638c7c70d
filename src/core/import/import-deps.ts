import type { Clock, Logger, Sleep, TaskQueue, TimeSlicer } from '@/core/base';
import type { SecretStore } from '@/core/device';
import type { Connectivity, HttpClient } from '@/core/sources';
import type { Store } from '@/core/store';
import type { GuideDeps } from './guide';

/** The background job that learns the languages of films and series, as the import sees it. */
interface Enrichment {
  forgetQueueRows(): void;
  kickVodAudioQueue(): void;
  /** Whether the panel, asked at that time, may have counted a film that this job was reading. */
  isCountedAsStream(sourceId: string, askedAt: number): boolean;
}

export type ImportDeps = {
  store: Store;
  secrets: SecretStore;
  http: HttpClient;
  connectivity?: Connectivity | null;
  now?: Clock;
  slicer?: TimeSlicer;
  logger?: Logger;
  sleep?: Sleep;
  /** A list that another version analysed is analysed again, since the rules may have changed. */
  appVersion?: string;
};

/** What the steps of an import share: the dependencies with their defaults filled in. */
export type ImportContext = GuideDeps &
  Pick<ImportDeps, 'appVersion'> & {
    enrichment: Enrichment;
    /** Sources share rows, so everything that reads and then rewrites them goes through this queue. */
    rebuilds: TaskQueue;
  };
