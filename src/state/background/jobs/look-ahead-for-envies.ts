import type { Job } from '@/state/background/job';

/** After an import, looks for the envies in the new guide before the home page needs them. */
export const lookAheadForEnvies: Job = ({ services: { interests }, importActivity, logger }) =>
  importActivity.subscribe(() => {
    if (importActivity.get()) return;
    interests.lookAhead().catch((error: unknown) => logger.warn('envies_not_looked_for', { error }));
  });
