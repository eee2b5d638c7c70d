import { type AlertExplanation, useApp, useFailureReport } from '@/state';

/** Returns the function that gets the permission to notify. It returns false instead of rejecting. */
export function useAlertConsent(explanation: AlertExplanation): () => Promise<boolean> {
  const { ensureAlertPermission } = useApp();
  const report = useFailureReport();
  return async () =>
    (await ensureAlertPermission(explanation).catch(report('alert_permission_failed'))) === true;
}
