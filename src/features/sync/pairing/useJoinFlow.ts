/*
 * Holds the state of joining from the new device: find a code, confirm it, then wait for approval.
 * Taking a code only moves to the confirmation, and claiming it sends the request whose claim and
 * digits the waiting step keeps. An effect polls for as long as that step is current and the sheet
 * visible. Failures return to the find step with a text to show.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { orNull, systemClock, systemTimers } from '@/core/base';
import type { SyncService } from '@/core/sync';
import { hasCameraScanner } from '@/features/qr';
import { useLogger } from '@/state';
import { useBusy } from '@/ui';
import { awaitApproval } from './await-approval';

const CLAIM_FAILED = 'L’association n’a pas pu être demandée. Réessayez.';

type JoinStep =
  | { name: 'find'; error?: string }
  | { name: 'confirm'; code: string }
  | { name: 'waiting'; code: string; claim: string; digits: string };

export type JoinOptions = {
  visible: boolean;
  service: SyncService;
  initialCode?: string | null;
  onJoined: () => void;
};

/** Pairing, on the new device. It starts over each time its sheet opens. */
export function useJoinFlow({ visible, service, initialCode = null, onJoined }: JoinOptions) {
  const logger = useLogger();
  const { isBusy, run } = useBusy();
  const [step, setStep] = useState(() => firstStep(initialCode));
  // Null while the camera is offered instead of the field.
  const [typed, setTyped] = useState<string | null>(null);

  // Resets on opening, and also if the initial code changes while open. Without a camera scanner,
  // typed starts as an empty string, which shows the field at once.
  useEffect(() => {
    if (!visible) return;
    setStep(firstStep(initialCode));
    setTyped(hasCameraScanner ? null : '');
  }, [visible, initialCode]);

  // Calls the latest onJoined without making it a dependency. A parent that passes a new function
  // on each render would otherwise restart the polling and its time limit.
  const tellJoined = useEffectEvent(onJoined);
  useEffect(() => {
    if (!visible || step.name !== 'waiting') return;
    // The returned stop function is the effect's cleanup, so closing the sheet, changing step or
    // unmounting ends the polling.
    return awaitApproval({
      collect: () => service.collectPairing(step.code, step.claim),
      onJoined: () => tellJoined(),
      onFailed: (error) => setStep({ name: 'find', error }),
      now: systemClock,
      timers: systemTimers,
      logger,
    });
  }, [visible, step, service, logger]);

  const claim = (code: string) =>
    run(async () => {
      // A thrown error becomes null and gets the general text, while a refusal from the service
      // brings its own reason.
      const claimed = await orNull(() => service.claimPairing(code), logger, 'pairing_not_claimed');
      if (claimed?.ok) setStep({ name: 'waiting', code, claim: claimed.claim, digits: claimed.digits });
      else setStep({ name: 'find', error: claimed?.reason ?? CLAIM_FAILED });
    });

  return {
    step,
    isBusy,
    typed,
    setTyped,
    claim,
    takeCode: (code: string) => setStep({ name: 'confirm', code }),
  };
}

function firstStep(code: string | null): JoinStep {
  return code ? { name: 'confirm', code } : { name: 'find' };
}
