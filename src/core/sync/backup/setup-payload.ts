import type { SourceOrigin, SourceSecret } from '@/core/device';
import type { PicksIdentity, PicksRoom } from '@/core/picks';
import type { RewardRecords } from '@/core/rewards';
import { type Interest, type SourceIdentity, variantId, type WatchMonthRow } from '@/core/store';
import type { ItemRef } from '@/core/sync/items/item-ref';
import type { AlertSettings } from './alert-settings';

export const PAYLOAD_KIND = 'ivro-setup';
export const PAYLOAD_VERSION = 1;

/** What a backup file holds. It has the credentials in the clear: it only ever exists in memory. */
export type SetupPayload = {
  kind: typeof PAYLOAD_KIND;
  version: typeof PAYLOAD_VERSION;
  createdAt: number;
  sources: BackupSource[];
  /** The playlist files stay out of a backup, and so do their sources. */
  skippedFileSources: number;
  favorites: { ref: ItemRef; createdAt: number }[];
  history: { ref: ItemRef; variant: VariantRef | null; watchedAt: number }[];
  progress: { ref: ItemRef; positionMs: number; durationMs: number | null; updatedAt: number }[];
  /** The newest first, as `seen` is. */
  watchlist: ItemRef[];
  seen: ItemRef[];
  overrides: { channel: ItemRef; variant: VariantRef }[];
  interests: Interest[];
  watchMonths: WatchMonthRow[];
  rewards: RewardRecords;
  alerts: AlertSettings;
  preferences: Record<string, unknown> | null;
  /** The PIN record, as the secret store holds it. */
  adultPin: string | null;
  picks: BackupPicks | null;
};

export type BackupSource = SourceIdentity & {
  epgDisplayUrl: string | null;
  enabled: boolean;
  createdAt: number;
  secret: SourceSecret;
};

/** `source` is a position in the payload's sources. */
export type VariantRef = { source: number; entryKey: string };

export type BackupPicks = PicksIdentity & { rooms: PicksRoom[] };

/** null when the variant's source is not among `sourceIds`. */
export function refOfVariant(id: string | null, sourceIds: readonly string[]): VariantRef | null {
  const parts = id === null ? null : splitVariantId(id);
  const source = parts ? sourceIds.indexOf(parts.sourceId) : -1;
  return parts && source >= 0 ? { source, entryKey: parts.entryKey } : null;
}

export function variantOfRef(ref: VariantRef | null, sourceIds: readonly string[]): string | null {
  const sourceId = ref && sourceIds[ref.source];
  return ref && sourceId ? variantId(sourceId, ref.entryKey) : null;
}

/** Equal for two sources that are the same account or playlist, whatever their passwords. */
export function originIdentity(origin: SourceOrigin): string {
  switch (origin.kind) {
    case 'm3u-url':
      return `m3u-url|${origin.url}`;
    case 'm3u-file':
      return `m3u-file|${origin.fileName}`;
    case 'xtream':
      return `xtream|${origin.baseUrl}|${origin.username}`;
  }
}

function splitVariantId(id: string): { sourceId: string; entryKey: string } | null {
  const colon = id.indexOf(':');
  return colon > 0 ? { sourceId: id.slice(0, colon), entryKey: id.slice(colon + 1) } : null;
}
