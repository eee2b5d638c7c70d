/*
 * Decides whether a download job runs at once or waits behind the rules sheet. The page calls
 * `start` with a job; if the rules are still unread, the job is held in state, which also makes
 * the sheet visible, until it is confirmed or dropped.
 */
import { type ReactElement, useState } from 'react';
import { orNull } from '@/core/base';
import { useApp, useLogger } from '@/state';
import { haptic, useToast } from '@/ui';
import { RulesSheet } from './RulesSheet';
import { acceptRulesAndRun, type EnqueueJob, runEnqueue } from './run-enqueue';

export type StartDownload = (job: EnqueueJob) => void;

/**
 * Adds downloads for one page, which renders `sheet` once. The very first waits for the rules to be accepted.
 */
export function useDownloadFlow(): { start: StartDownload; sheet: ReactElement } {
  const { downloads } = useApp().services;
  const toast = useToast();
  const logger = useLogger();
  // The job is wrapped in an object because a state setter calls a bare function as an updater.
  const [pending, setPending] = useState<{ job: EnqueueJob } | null>(null);
  const deps = { downloads, toast, logger, onAdded: () => haptic('success') };

  async function start(job: EnqueueJob): Promise<void> {
    const settings = await orNull(() => downloads.readSettings(), logger, 'download_settings_not_read');
    // Settings that couldn't be read count as rules not yet accepted, so the sheet opens.
    if (settings?.explained) await runEnqueue(job, deps);
    else setPending({ job });
  }

  function confirm(): void {
    setPending(null);
    // `pending` is still this render's value here, although the state was just cleared.
    if (pending) void acceptRulesAndRun(pending.job, deps);
  }

  return {
    start,
    sheet: <RulesSheet visible={pending !== null} onConfirm={confirm} onClose={() => setPending(null)} />,
  };
}
