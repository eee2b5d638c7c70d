/*
 * Runs claimFirstAlertOffer through one sequence on a single set of test services. The steps build
 * on each other, as envies and the mark of a made offer carry over, so their order matters.
 */
import { openTestServices } from '@test/support/services';
import { expect, test } from 'vitest';
import type { InterestKind } from '@/core/store';
import { claimFirstAlertOffer } from './first-alert-offer';

test('the alert is offered once, for a team or a competition, and not while another envie has one', async () => {
  const services = await openTestServices();
  async function add(kind: InterestKind, label: string, notify = false) {
    const result = await services.interests.add({ kind, label, notify });
    if (!result.ok) throw new Error(result.error);
    return result.interest;
  }
  const isOffered = async (kind: InterestKind, label: string) =>
    claimFirstAlertOffer(services, await add(kind, label));

  expect(await isOffered('keyword', 'volcans')).toBe(false);
  const alerted = await add('team', 'Real Madrid', true);
  // Refused because Real Madrid has its alert on. This must not use up the offer, which the next
  // competition still gets.
  expect(await isOffered('team', 'Barcelone')).toBe(false);
  await services.interests.remove(alerted.id);
  expect(await isOffered('competition', 'Ligue 1')).toBe(true);
  expect(await isOffered('team', 'PSG')).toBe(false);
});
