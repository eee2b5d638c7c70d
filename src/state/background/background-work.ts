import { type Job, stopAll } from './job';
import { catchUpLibrary } from './jobs/catch-up-library';
import { closeExpiredUnlock } from './jobs/close-expired-unlock';
import { paceEnrichment } from './jobs/pace-enrichment';
import { rememberPlayerChoices } from './jobs/remember-player-choices';
import { retryWhenOnline } from './jobs/retry-when-online';

const JOBS: readonly Job[] = [
  rememberPlayerChoices,
  retryWhenOnline,
  paceEnrichment,
  catchUpLibrary,
  closeExpiredUnlock,
];

export const startBackgroundWork: Job = (deps) => stopAll(JOBS.map((start) => start(deps)));
