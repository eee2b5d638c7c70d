/*
 * Starts the background jobs of the app from one list and folds their stop functions into one. The
 * jobs get the same dependencies and don't call each other; they meet only through what those
 * share, such as the player, the stores and `refresh`.
 */
import { type Job, stopAll } from './job';
import { catchUpLibrary } from './jobs/catch-up-library';
import { closeExpiredUnlock } from './jobs/close-expired-unlock';
import { countWatchTime } from './jobs/count-watch-time';
import { followTimeZone } from './jobs/follow-time-zone';
import { indexCatalogue } from './jobs/index-catalogue';
import { keepInSync } from './jobs/keep-in-sync';
import { lookAheadForEnvies } from './jobs/look-ahead-for-envies';
import { makeWayForPages } from './jobs/make-way-for-pages';
import { offerQuickActions } from './jobs/offer-quick-actions';
import { openNotifications } from './jobs/open-notifications';
import { paceEnrichment } from './jobs/pace-enrichment';
import { pollFeedAlerts } from './jobs/poll-feed-alerts';
import { reconcileAlerts } from './jobs/reconcile-alerts';
import { refreshAfterAbsence } from './jobs/refresh-after-absence';
import { rememberPlayerChoices } from './jobs/remember-player-choices';
import { renewGuides } from './jobs/renew-guides';
import { reopenAfterImport } from './jobs/reopen-after-import';
import { retryWhenOnline } from './jobs/retry-when-online';
import { runDownloads } from './jobs/run-downloads';
import { runPersonalAlerts } from './jobs/run-personal-alerts';

const JOBS: readonly Job[] = [
  rememberPlayerChoices,
  retryWhenOnline,
  reopenAfterImport,
  paceEnrichment,
  catchUpLibrary,
  renewGuides,
  closeExpiredUnlock,
  refreshAfterAbsence,
  followTimeZone,
  reconcileAlerts,
  runPersonalAlerts,
  lookAheadForEnvies,
  makeWayForPages,
  openNotifications,
  offerQuickActions,
  runDownloads,
  indexCatalogue,
  pollFeedAlerts,
  countWatchTime,
  keepInSync,
];

/**
 * Starts the jobs in list order within this call, so slow work has to go on asynchronously after a
 * job has returned its stop function. A job must not throw while starting: the later ones would
 * not start, and the caller would get no function to end the earlier ones.
 */
export const startBackgroundWork: Job = (deps) => stopAll(JOBS.map((start) => start(deps)));
