/*
 * Packs what a notice opens into the channel id of its alert target and reads it back. Matches and
 * titles have different prefixes, so each reader returns null for the other's targets.
 */
import type { AlertTarget } from '@/core/device';
import type { VodKind } from '@/core/store';
import { VOD_KINDS } from '@/core/vod';

const MATCH_TARGET_PREFIX = 'match:';
const VOD_TARGET_PREFIX = 'vod:';

export function matchTarget(matchId: string, eventKey: string): AlertTarget {
  return { channelId: MATCH_TARGET_PREFIX + matchId, key: eventKey };
}

export function matchIdOfTarget({ channelId }: AlertTarget): string | null {
  return channelId.startsWith(MATCH_TARGET_PREFIX) ? channelId.slice(MATCH_TARGET_PREFIX.length) : null;
}

export function vodTarget(kind: VodKind, id: string): AlertTarget {
  return { channelId: vodPrefix(kind) + id, key: '' };
}

export function vodOfTarget({ channelId }: AlertTarget): { kind: VodKind; id: string } | null {
  const kind = VOD_KINDS.find((candidate) => channelId.startsWith(vodPrefix(candidate)));
  // Only the prefix is cut, so an id may hold colons: `vod:series:sr_1:x` gives `sr_1:x`.
  const id = kind && channelId.slice(vodPrefix(kind).length);
  return kind && id ? { kind, id } : null;
}

function vodPrefix(kind: VodKind): string {
  return `${VOD_TARGET_PREFIX}${kind}:`;
}
