import { useState } from 'react';
import { useLogger } from '@/state';
import { useBusy } from '@/ui';
import { backupFailureText } from './backup-copy';

/** The busy flag and the error of a backup sheet. */
export function useBackupTask() {
  const logger = useLogger();
  const busy = useBusy();
  const [error, setError] = useState<string | null>(null);

  /** `fallback` is shown for a failure that has no message of its own. */
  function run(fallback: string, task: () => Promise<void>): Promise<void> {
    setError(null);
    return busy.run(task).catch((failure: unknown) => fail(failure, fallback));
  }

  function fail(failure: unknown, fallback: string): void {
    logger.warn('backup_step_failed', { error: failure });
    setError(backupFailureText(failure, fallback));
  }

  return { isBusy: busy.isBusy, error, setError, run, fail };
}
