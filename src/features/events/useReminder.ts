/*
 * Tells whether an event has an alert and switches it on or off, with a toast for each outcome.
 * The toggle acts on the last value read, then reads it again.
 */
import { failureCopy } from '@/core/base';
import type { NearbyEvent } from '@/core/cloud';
import { useApp, useFailureReport, useReturnCount, useScreenData } from '@/state';
import { useToast } from '@/ui';

export function useReminder(event: NearbyEvent): { isReminded: boolean; toggle(): void } {
  const { services, ensureAlertPermission } = useApp();
  const toast = useToast();
  const showFailure = useFailureReport()('event_reminder_failed', failureCopy('unexpected').title);
  const { id } = event;
  const { data: isReminded = false, reload } = useScreenData(({ events }) => events.isReminded(id), [id], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });

  async function forget(): Promise<void> {
    await services.events.forget(id);
    toast('Alerte retirée.');
  }

  async function remind(): Promise<void> {
    // Without permission nothing is scheduled, and the toggle goes on to its reload.
    if (!(await ensureAlertPermission())) return;
    const outcome = await services.events.remind(event);
    if (outcome === 'scheduled') toast('Ivro vous préviendra la veille et 2 h avant.');
    else if (outcome === 'past') toast('C’est trop proche pour une alerte.', 'error');
    else toast('Les notifications ne sont pas disponibles ici.', 'error');
  }

  // With both handlers in one `then`, a failed change is reported and skips the reload.
  return { isReminded, toggle: () => void (isReminded ? forget() : remind()).then(reload, showFailure) };
}
