import type { IvroServices } from '@/core/services';
import { ALERT_EXPLANATIONS, type AlertExplanation } from '@/state';

export type AlertServices = Pick<IvroServices, 'interests' | 'personalAlerts' | 'newsAlerts' | 'dealAlerts'>;

/** Why the phone should let Ivro notify, by the first kind of alert that is on; null when none is. */
export async function explanationFor(services: AlertServices): Promise<AlertExplanation | null> {
  if ((await services.interests.list()).some(({ notify }) => notify)) return ALERT_EXPLANATIONS.kickOff;
  const { episodes, envies } = await services.personalAlerts.settings();
  if (episodes || envies) return ALERT_EXPLANATIONS.personal;
  if ((await services.newsAlerts.settings()).mode !== 'off') return ALERT_EXPLANATIONS.news;
  return (await services.dealAlerts.settings()).enabled ? ALERT_EXPLANATIONS.deals : null;
}
