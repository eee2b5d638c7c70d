import type { IvroServices } from '@/core/services';
import type { Interest } from '@/core/store';

const ALERTS_ASKED_KEY = 'interests.alertsAsked';

/**
 * Whether to offer the kick-off alert of an envie just added. True at most once: the offer is marked as
 * made before the user answers it.
 */
export async function claimFirstAlertOffer(
  { store, interests }: Pick<IvroServices, 'store' | 'interests'>,
  { kind, notify }: Interest,
): Promise<boolean> {
  if (notify || (kind !== 'team' && kind !== 'competition')) return false;
  if ((await interests.list()).some((other) => other.notify)) return false;
  let isFirst = false;
  await store.kv.update(ALERTS_ASKED_KEY, (wasAsked) => {
    isFirst = wasAsked !== true;
    return true;
  });
  return isFirst;
}
