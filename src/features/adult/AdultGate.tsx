/*
 * Shows a sheet that opens the adult lock with a PIN, or sets the first PIN. On opening, it asks
 * the lock whether a PIN exists, which decides the wording and whether a confirmation field
 * appears. Submitting passes the typed texts to `unlockWithPin`, whose outcome either closes the
 * sheet or updates the form and its message.
 */
import { useEffect, useState } from 'react';
import { useApp, useLogger } from '@/state';
import { Button, Sheet } from '@/ui';
import { PinField } from './PinField';
import { gateCopy, PIN_FAILURE } from './pin-copy';
import { unlockWithPin } from './unlock-with-pin';

type AdultGateProps = { visible: boolean; onClose: () => void; onUnlocked: () => void };

/** Asks for the parental PIN, or lets the user choose one the first time. */
export function AdultGate({ visible, onClose, onUnlocked }: AdultGateProps) {
  const { services, refresh } = useApp();
  const logger = useLogger();
  // Until the lock reports that it has no PIN, the form asks for one and never offers to create one.
  const [hasPin, setHasPin] = useState(true);
  const [pin, setPin] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [error, setError] = useState<string | null>(null);
  const copy = gateCopy(hasPin);

  useEffect(() => {
    if (!visible) return;
    // The last error is cleared on opening, so an earlier refusal doesn't greet the user.
    setError(null);
    services.adult.status().then(
      ({ enabled }) => setHasPin(enabled),
      (failure: unknown) => logger.warn('adult_status_unread', { error: failure }),
    );
    // Runs when the sheet closes or unmounts, so the typed digits don't remain for the next
    // opening.
    return () => {
      setPin('');
      setConfirmation('');
    };
  }, [visible, logger, services]);

  const submit = () =>
    unlockWithPin(services.adult, { hasPin, pin, confirmation }).then(
      (outcome) => {
        if (outcome.isUnlocked) {
          refresh();
          onUnlocked();
          onClose();
        } else {
          // The outcome can contradict the form's idea of whether a PIN exists, so the form
          // switches to match it along with the message.
          setHasPin(outcome.hasPin);
          setError(outcome.message);
        }
      },
      (failure: unknown) => {
        // Reached when the attempt rejects, not when a PIN is refused. The sheet stays open with
        // the digits kept for another try.
        logger.warn('adult_unlock_failed', { error: failure });
        setError(PIN_FAILURE);
      },
    );

  return (
    <Sheet
      visible={visible}
      title={copy.title}
      sub={copy.sub}
      onClose={onClose}
      actions={
        <>
          <Button label="Annuler" variant="line" onPress={onClose} />
          <Button label={copy.action} onPress={submit} />
        </>
      }
    >
      <PinField
        autoFocus
        label={hasPin ? 'Code' : 'Nouveau code'}
        value={pin}
        onChangeText={setPin}
        onSubmitEditing={hasPin ? submit : undefined}
        error={hasPin ? error : null}
      />
      {!hasPin && (
        <PinField
          label="Confirmer le code"
          value={confirmation}
          onChangeText={setConfirmation}
          error={error}
        />
      )}
    </Sheet>
  );
}
