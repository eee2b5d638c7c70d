import type { Clock, Logger, TimeSlicer } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import { type LibraryService, readHiddenScores } from '@/core/library';
import type { Store, VodKind } from '@/core/store';
import { VOD_KINDS, type VodService, workOf } from '@/core/vod';
import type { AlertInbox } from './inbox/alert-inbox';
import { LiveAlertsService } from './live/live-alerts-service';
import type { Scoreboard } from './live/match-watch';
import { scoreHiddenFor } from './live/score-hidden';
import { PersonalAlertsService } from './personal/personal-alerts-service';
import { envieTitlesSource, type PersonalSourceDeps, startedSeriesSource } from './personal/personal-sources';

export type NoticeServices = {
  inbox: AlertInbox;
  liveAlerts: LiveAlertsService;
  personalAlerts: PersonalAlertsService;
};

export type NoticeServicesDeps = Pick<PersonalSourceDeps, 'interests'> & {
  vod: PersonalSourceDeps['vod'] & Pick<VodService, 'curatedFilter'>;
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
  const { kv, history } = store;
  const logger = deps.logger?.child('notices');
  const hideScores = scoreHiddenFor({
    hiddenKeys: () => readHiddenScores(kv),
    replays: () => library.replayMatches(),
  });
  const adultSeries = (ids: readonly string[]) => store.vod.adultIds('series', ids);
  const creditsOf: PersonalSourceDeps['creditsOf'] = async (titles) => {
    const idsOf = (kind: VodKind) => titles.filter((title) => title.kind === kind).map(({ id }) => id);
    const items = await Promise.all(VOD_KINDS.map((kind) => store.vod.getMany(kind, idsOf(kind))));
    return new Map(
      items
        .flat()
        .map(workOf)
        .map(({ id, credits, directors = [], cast = [] }) => [id, [credits, ...directors, ...cast]]),
    );
  };
  const sourceDeps = { interests, vod, history, adultSeries, creditsOf, slicer, logger };
  const sources = {
    startedSeries: startedSeriesSource(sourceDeps),
    envieTitles: envieTitlesSource(sourceDeps),
    seriesIds: async () => store.vod.ids('series', await vod.curatedFilter()),
  };
  return {
    inbox,
    liveAlerts: new LiveAlertsService({ sports, interests, kv, port, inbox, now, hideScores, logger }),
    personalAlerts: new PersonalAlertsService({ kv, port, inbox, now, sources, logger }),
  };
}
