import type { FailureKind } from '@/core/base';

export type SourceType = 'm3u-url' | 'm3u-file' | 'xtream';

/**
 * "partial" is a success with a failed part, which `lastErrorKind` tells: the guide, the film list, or the
 * channels ("source-unavailable").
 */
export type SourceStatus = 'syncing' | 'ok' | 'partial' | 'error';

/** The first four count the source's own entries; `kept` and `hidden` the channels of the whole library. */
export type ItemCounts = {
  live: number;
  movies: number;
  series: number;
  episodes: number;
  kept: number;
  hidden: number;
};

export type AccountStatus = 'active' | 'expired' | 'disabled' | 'unknown';

/** A panel subscription, as it was at `readAt`. */
export type SourceAccount = {
  status: AccountStatus;
  expiresAt: number | null;
  maxConnections: number | null;
  activeConnections: number | null;
  isTrial: boolean | null;
  createdAt: number | null;
  /** Minutes east of UTC on the panel's clock at `readAt`, where it tells its time. */
  utcOffsetMinutes?: number;
  /** The panel's time zone by name, which tells when its clock changes. */
  timeZone?: string;
  readAt: number;
};

/** Holds no credentials and no real address: those live in the secret store under `secretRef`. */
export type Source = {
  id: string;
  name: string;
  type: SourceType;
  displayLocation: string;
  secretRef: string;
  status: SourceStatus;
  lastSyncAt: number | null;
  lastSuccessfulSyncAt: number | null;
  lastErrorKind: FailureKind | null;
  itemCounts: ItemCounts;
  epg: { displayUrl: string | null; enabled: boolean };
  /** The place in the user's order, 0 first. */
  priority: number;
  enabled: boolean;
  createdAt: number;
  account: SourceAccount | null;
};

export type SourceIdentity = Pick<Source, 'name' | 'type' | 'displayLocation'>;

export type NewSource = SourceIdentity &
  Pick<Source, 'id' | 'secretRef' | 'priority' | 'createdAt'> & { epgDisplayUrl: string | null };

export type DeadChannel = { channelId: string; name: string; failingSince: number };
