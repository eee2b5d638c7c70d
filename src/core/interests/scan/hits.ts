import { compareFrench } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import type { Channel, InterestKind } from '@/core/store';
import type { ScanItem } from './scan-items';

/** A programme or a match that concerns an interest, as the screens get it. */
export type InterestHit = {
  key: string;
  interestId: string;
  interestLabel: string;
  kind: InterestKind;
  title: string;
  start: number;
  end: number;
  reason: string;
  mainEvent: boolean;
  adult: boolean;
  /** The best first. */
  channels: DecoratedChannel[];
};

/** The same hit in the form that alerts use, with its best channel only. */
export type UpcomingHit = {
  key: string;
  interestId: string;
  startsAt: number;
  title: string;
  reason: string;
  channelId: string;
  adult: boolean;
};

export function toInterestHit(
  { key, title, start, end, interest, match, adult }: ScanItem,
  channels: DecoratedChannel[],
): InterestHit {
  const { id: interestId, label: interestLabel, kind } = interest;
  const { reason, mainEvent } = match;
  return { key, interestId, interestLabel, kind, title, start, end, reason, mainEvent, adult, channels };
}

export function toUpcomingHit(
  { key, title, start, interest, match, adult }: ScanItem,
  channel: Channel,
): UpcomingHit {
  return {
    key,
    interestId: interest.id,
    startsAt: start,
    title,
    reason: match.reason,
    channelId: channel.id,
    adult,
  };
}

export function soonestFirst(a: UpcomingHit, b: UpcomingHit): number {
  return a.startsAt - b.startsAt || compareFrench(a.key, b.key);
}
