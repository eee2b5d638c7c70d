/*
 * Gives the envies screens their add, remove, notify and undo actions. Each write goes through
 * apply, which reports a failure or a refusal, refreshes the app after a success and hands back
 * the stored envie. The last removed envie is kept in state, so that undo can restore it until it
 * is dismissed, restored or replaced by a later removal.
 */
import { useState } from 'react';
import type { InterestResult } from '@/core/interests';
import type { Interest } from '@/core/store';
import { useAdultUnlocked, useApp, useFailureReport } from '@/state';
import { haptic, useToast } from '@/ui';
import { addedMessage, interestErrorMessage, removedMessage } from './envies-copy';
import { claimFirstAlertOffer } from './first-alert-offer';

const ADD_FAILED = 'Impossible d’ajouter cette envie pour l’instant.';
const CHANGE_FAILED = 'Impossible de modifier cette envie pour l’instant.';

/**
 * What the user supplies; the store's answer brings the complete envie.
 */
export type NewEnvie = Pick<Interest, 'kind' | 'label'>;

/** Every change to the envies, with its messages. None of them rejects. */
export function useEnvies() {
  const { services, refresh, ensureAlertPermission } = useApp();
  const { interests } = services;
  const toast = useToast();
  const report = useFailureReport();
  const [removed, setRemoved] = useState<Interest | null>(null);
  const isUnlocked = useAdultUnlocked();
  // Set during render, so React starts again before showing the label of an adult envie that has
  // just been locked. The condition is false on the next pass, which ends the loop.
  if (removed?.adult && !isUnlocked) setRemoved(null);

  /** The envie as stored, or null once the user has been told why not. */
  async function apply(change: Promise<InterestResult>, failure = CHANGE_FAILED): Promise<Interest | null> {
    const result = await change.catch(report('envie_not_saved', failure));
    // Nothing comes back after a rejection, which the handler above has already reported.
    if (!result) return null;
    if (!result.ok) {
      toast(interestErrorMessage(result.error), 'error');
      return null;
    }
    // Refreshed after a successful write, so a refused change leaves the app's data alone.
    refresh();
    return result.interest;
  }

  async function setNotify({ id }: Interest, notify: boolean): Promise<boolean> {
    // Permission is needed to turn alerts on, not off. If it is denied or the request fails,
    // nothing is written and the caller gets false.
    if (notify && !(await ensureAlertPermission().catch(report('alert_permission_failed')))) return false;
    return (await apply(interests.update(id, { notify }))) !== null;
  }

  async function add({ kind, label }: NewEnvie): Promise<boolean> {
    const added = await apply(interests.add({ kind, label }), ADD_FAILED);
    if (!added) return false;
    haptic('success');
    toast(addedMessage(added.label));
    // Offered once the envie is stored, since setNotify needs its id. Whatever happens to the
    // alert, add returns true because the envie itself was saved.
    const isOffered = await claimFirstAlertOffer(services, added).catch(report('alert_offer_failed'));
    if (isOffered) await setNotify(added, true);
    return true;
  }

  async function remove({ id }: Interest): Promise<void> {
    const gone = await apply(interests.remove(id));
    // Replaces any earlier removal, so just the latest one can be undone.
    if (gone) setRemoved(gone);
  }

  async function undo(): Promise<void> {
    if (!removed) return;
    // Cleared before the write, so the undo offer goes away at once. The same promise is then used
    // twice: one branch brings the offer back after a rejection, while apply shows the message.
    setRemoved(null);
    const restored = interests.restore(removed);
    // A write that failed can be tried again, unless another envie has been removed since.
    restored.catch(() => setRemoved((latest) => latest ?? removed));
    await apply(restored);
  }

  return {
    add,
    remove,
    setNotify,
    undo,
    // Forgets the envie kept for undo, without touching the store.
    dismissUndo: () => setRemoved(null),
    removedLabel: removed && removedMessage(removed.label),
  };
}
