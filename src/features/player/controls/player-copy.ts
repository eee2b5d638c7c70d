/*
 * Chooses the words that the player shows for what is playing or has failed. These functions keep
 * no state and get the current time as an argument, so the same input gives the same text. Shared
 * failure texts come from the core, and this code decides which of them applies.
 */
import {
  autoRetryCopy,
  dottedLine,
  type FailureCopy,
  type FailureKind,
  playbackFailureCopy,
  RETRY_NOW,
} from '@/core/base';
import { frenchMainCategory } from '@/core/catalogue';
import type { DecoratedChannel } from '@/core/library';
import { connectionTakenMessage, type PlayItem, shownTitle } from '@/core/playback';
import type { PlayerView } from '@/features/player/player-view';
import { hhmm } from '@/ui';

type PlayerTitles = { kicker: string; title: string; subline: string | null };

/** A film has no sub line here: its end moves with the position, see `endsAtCopy`. */
export function playerTitles(item: PlayItem, channel: DecoratedChannel | null): PlayerTitles {
  if (item.kind !== 'live')
    return { kicker: shownTitle(item.subtitle), title: shownTitle(item.title), subline: null };
  // Without a channel or a programme, the title falls back from programme to channel to item, and
  // the sub line is null.
  const programme = channel?.now ?? null;
  return {
    kicker: dottedLine(shownTitle(channel?.name, item.title), channel?.number?.toString()),
    title: shownTitle(programme?.title, channel?.name, item.title),
    subline:
      programme && dottedLine(frenchMainCategory(programme.category), `jusqu’à ${hhmm(programme.end)}`),
  };
}

export function endsAtCopy(positionMs: number, durationMs: number | null, now: number): string | null {
  // An unknown or zero duration has no end to announce. Otherwise the time left is added to `now`,
  // and is held at 0 when the position has run past the duration.
  if (durationMs === null || durationMs <= 0) return null;
  return `Se termine à ${hhmm(now + Math.max(0, durationMs - positionMs))}`;
}

type Failed = Pick<PlayerView, 'item' | 'hasPlayed' | 'liveRetry' | 'connectionBlock'>;

/** What never played wasn't interrupted: a retry that is under way changes the button only. */
export function errorScreenCopy(
  failure: FailureKind,
  { item, hasPlayed, liveRetry, connectionBlock }: Failed,
  hasSeveralVersions: boolean,
): FailureCopy {
  // Both are needed: the resume wording suits only a stream that had already played before this
  // retry.
  const isResuming = liveRetry && hasPlayed;
  // The order of the spreads matters, as later ones override earlier ones: general text, then
  // resume text, then the button of a retry. A condition that is false spreads nothing.
  const copy = {
    ...playbackFailureCopy(failure, item?.kind),
    ...(isResuming && autoRetryCopy(item?.kind)),
    ...(liveRetry && { action: RETRY_NOW }),
  };
  // A taken connection explains the failure better than any other body, so it is tested first. The
  // rest of the copy, including the button, is kept.
  if (connectionBlock) return { ...copy, body: connectionTakenMessage(connectionBlock.max) };
  const areAllSilent = !isResuming && failure === 'stream-unavailable' && hasSeveralVersions;
  return areAllSilent ? { ...copy, body: 'Les versions disponibles ne répondent pas pour le moment.' } : copy;
}
