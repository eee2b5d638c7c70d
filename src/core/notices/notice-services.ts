/*
 * Builds the live and the personal alert services over one store, inbox, port and clock, and hands
 * them back together with that inbox. The personal service gets two finders, one for episodes of
 * started series and one for titles that the library has gained. Both finders read from the same
 * store whose `kv` the services are given.
 */
import type { Clock, Logger, TimeSlicer } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import type { InterestsService } from '@/core/interests';
import { type LibraryService, readHiddenScores } from '@/core/library';
import type { Store } from '@/core/store';
import type { VodService } from '@/core/vod';
import type { AlertInbox } from './inbox/alert-inbox';
import { LiveAlertsService } from './live/live-alerts-service';
import type { Scoreboard } from './live/match-watch';
import { scoreHiddenFor } from './live/score-hidden';
import { LibraryArrivals } from './personal/library-arrivals';
import { PersonalAlertsService } from './personal/personal-alerts-service';
import { startedSeriesSource } from './personal/started-series';

export type NoticeServices = {
  inbox: AlertInbox;
  liveAlerts: LiveAlertsService;
  personalAlerts: PersonalAlertsService;
};

export type NoticeServicesDeps = {
  interests: Pick<InterestsService, 'list'>;
  vod: Pick<VodService, 'series' | 'curatedFilter'>;
  store: Store;
  inbox: AlertInbox;
  /** The plain port: both services record into the inbox themselves, also when the phone shows nothing. */
  port: NotificationPort;
  sports: Scoreboard;
  library: Pick<LibraryService, 'replayMatches'>;
  now: Clock;
  slicer?: TimeSlicer;
  logger?: Logger;
};

export function createNoticeServices(deps: NoticeServicesDeps): NoticeServices {
  const { store, inbox, port, sports, interests, vod, library, now, slicer } = deps;
  const { kv } = store;
  // Without a logger this stays undefined, which the optional `logger` of the personal service
  // accepts.
  const logger = deps.logger?.child('notices');
  // Both inputs are functions, so hidden keys and replays can be read when a score is about to be
  // shown instead of being fixed at startup.
  const hideScores = scoreHiddenFor({
    hiddenKeys: () => readHiddenScores(kv),
    replays: () => library.replayMatches(),
  });
  const startedSeries = startedSeriesSource({ vod, store, slicer, logger });
  const titles = new LibraryArrivals({ interests, vod, store, slicer });
  return {
    inbox,
    liveAlerts: new LiveAlertsService({ sports, interests, kv, port, inbox, now, hideScores, logger }),
    personalAlerts: new PersonalAlertsService({ kv, port, inbox, now, startedSeries, titles, logger }),
  };
}
