import type { EntryKind, StreamCredentials, TimeSlicer } from '@/core/base';
import type { HttpClient } from './http/http-client';
import type { Connectivity } from './http/transport-errors';
import type { Locator } from './locators/locator';
import type { AccountState } from './panel/account';

/** One entry as its source gives it, before any analysis. */
export type RawEntry = {
  /** Stays the same from one import of the source to the next. */
  key: string;
  kind: EntryKind;
  name: string;
  group: string | null;
  locator: Locator;
  logoUrl: string | null;
  tvgId: string | null;
  tvgName: string | null;
  language: string | null;
  country: string | null;
  channelNumber: number | null;
  /** Every other fact the source gives: lower-case keys, no empty value. */
  extra: Record<string, string>;
};

export type GuideAddress = { url: Locator };

export type Snapshot = {
  entries: RawEntry[];
  credentials: StreamCredentials | null;
  epg: GuideAddress | null;
  /** Lines of a playlist that yielded nothing. */
  warnings: number;
  account?: AccountState;
  /** Kinds whose list did not come this time: their stored entries must stay. */
  unavailableKinds?: EntryKind[];
  /** A panel's playlist stood in for its film list: it names the films without their details. */
  hasBareFilms?: boolean;
  /** A panel's film list failed and its playlist couldn't be read: it may well have films. */
  mayLackFilms?: boolean;
};

type ProviderProgress = { stage: 'download' | 'parse'; done: number; total: number | null };
export type OnProviderProgress = (progress: ProviderProgress) => void;

export type ProviderDeps = {
  http: HttpClient;
  connectivity?: Connectivity | null;
  slicer?: TimeSlicer;
};
