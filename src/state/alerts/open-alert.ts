/*
 * Turns the target of a notification into a page or a playing channel. `alertRoute` classifies the
 * target, `follow` acts on the result, and `openAlert` joins the two and contains their failures.
 * When no channel can be found, a list page opens in its place: `/live` for a channel alert,
 * `/scores` for a match.
 */
import { type LiveMatch, type Logger, orNull, type PlayItem } from '@/core/base';
import { isEventTarget, isNewsTarget } from '@/core/cloud';
import type { AlertTarget } from '@/core/device';
import { downloadTargetOf } from '@/core/downloads';
import { type DecoratedChannel, findLiveMatch, type MatchNightEvent } from '@/core/library';
import { matchIdOfTarget, vodOfTarget } from '@/core/notices';
import { isPicksTarget } from '@/core/picks';
import type { IvroServices } from '@/core/services';
import type { VodKind } from '@/core/store';
import { routeForTarget } from '@/state/navigation/deep-links';

/**
 * The match night's usual eight are the most widely aired matches: a followed team's match on a single
 * channel isn't among them.
 */
export const MATCH_LOOKUP_LIMIT = 100;

type AlertRoute =
  | { kind: 'downloads'; itemId: string }
  | { kind: 'match'; matchId: string }
  | { kind: 'vod'; vod: VodKind; id: string }
  | { kind: 'news' | 'picks' | 'event' }
  | { kind: 'channel'; channelId: string };

export type AlertOpener = {
  services: Pick<IvroServices, 'library' | 'liveAlerts'>;
  play(channel: DecoratedChannel, list?: readonly DecoratedChannel[]): Promise<void>;
  navigate(route: string): void;
  logger?: Logger;
};

/**
 * The keys are the route kinds that reach the `default` of `follow`.
 */
const PAGES = { news: '/actus', picks: '/pronostics', event: '/evenements' };

/**
 * A target that no test recognises is taken for a channel. A new kind of alert therefore needs its
 * own test before the last line, or its id is looked up in the library and the tap usually ends on
 * `/live`.
 */
function alertRoute(target: AlertTarget): AlertRoute {
  const download = downloadTargetOf(target);
  if (download) return { kind: 'downloads', itemId: download.itemId };
  const matchId = matchIdOfTarget(target);
  if (matchId !== null) return { kind: 'match', matchId };
  const work = vodOfTarget(target);
  if (work) return { kind: 'vod', vod: work.kind, id: work.id };
  if (isNewsTarget(target)) return { kind: 'news' };
  if (isPicksTarget(target)) return { kind: 'picks' };
  return isEventTarget(target) ? { kind: 'event' } : { kind: 'channel', channelId: target.channelId };
}

/** Does what a tap on that notification promises. Never rejects. */
export async function openAlert(target: AlertTarget, opener: AlertOpener): Promise<void> {
  await orNull(() => follow(alertRoute(target), opener), opener.logger, 'alert_not_opened');
}

/**
 * `findLiveMatch` gets a list of one, which makes it a yes-or-no test for each event. The first
 * event that fits gives its channels; none gives an empty list.
 */
export function channelsForMatch(match: LiveMatch, events: readonly MatchNightEvent[]): DecoratedChannel[] {
  return events.find((event) => findLiveMatch(event, [match]))?.channels ?? [];
}

export function isWatching(
  item: Pick<PlayItem, 'kind' | 'id'> | null,
  channels: readonly { id: string }[],
): boolean {
  // The kind is compared too, since a film could carry the same id as a channel.
  return item?.kind === 'live' && channels.some(({ id }) => id === item.id);
}

async function follow(route: AlertRoute, opener: AlertOpener): Promise<void> {
  switch (route.kind) {
    case 'channel':
      return openAlertTarget(route.channelId, opener);
    case 'match':
      return watchMatch(route.matchId, opener);
    case 'vod':
      return opener.navigate(routeForTarget({ kind: route.vod, id: route.id }));
    case 'downloads':
      // An item id may contain a colon: "sr_1:s1e2" becomes "sr_1%3As1e2". An empty id opens the
      // page without a focus.
      return opener.navigate(
        route.itemId ? `/downloads?focus=${encodeURIComponent(route.itemId)}` : '/downloads',
      );
    default:
      return opener.navigate(PAGES[route.kind]);
  }
}

async function openAlertTarget(
  channelId: string,
  { services, play, navigate, logger }: AlertOpener,
): Promise<void> {
  try {
    const channel = await services.library.channel(channelId);
    // The `await` matters: without it, a rejected `play` would leave the `try` and the tap would
    // never reach `/live`.
    if (channel) return await play(channel);
  } catch (error) {
    logger?.warn('alert_channel_not_started', { error });
  }
  navigate('/live');
}

async function watchMatch(matchId: string, { services, play, navigate, logger }: AlertOpener): Promise<void> {
  const match = services.liveAlerts.matchOf(matchId);
  // The night is read only for a match that is still known. A failed read gives null, and so ends
  // on the scores.
  const events =
    match &&
    (await orNull(() => services.library.matchNight(MATCH_LOOKUP_LIMIT), logger, 'match_night_not_read'));
  const channels = match && events ? channelsForMatch(match, events) : [];
  if (channels[0]) await play(channels[0], channels);
  else navigate('/scores');
}
