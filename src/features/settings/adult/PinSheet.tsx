/*
 * Asks for the codes that a mode needs and submits them to the adult service. PIN_FORMS decides
 * the wording and the fields, so the modes share one form.
 */
import { useState } from 'react';
import {
  PIN_FAILURE,
  PIN_FORMS,
  PinField,
  type PinMode,
  type PinTexts,
  submitPinForm,
} from '@/features/adult';
import { useApp, useLogger } from '@/state';
import { TaskSheet, useBusy, useLastKnown } from '@/ui';

const NO_TEXTS: PinTexts = { current: '', next: '', confirmation: '' };

/** Open while it is given a mode. */
export function PinSheet({ mode, onClose }: { mode: PinMode | null; onClose: () => void }) {
  const { services, refresh } = useApp();
  const logger = useLogger();
  const { isBusy, run } = useBusy();
  const [texts, setTexts] = useState(NO_TEXTS);
  const [error, setError] = useState<string | null>(null);
  // `mode` is null while the sheet is closed, but the form still needs a mode to look up.
  const shownMode = useLastKnown(mode) ?? 'unlock';
  const { title, action, asksCurrent, asksNew } = PIN_FORMS[shownMode];

  // The sheet stays mounted between uses, so the typed codes must be cleared here or they would be
  // there at the next opening.
  function close(): void {
    setTexts(NO_TEXTS);
    setError(null);
    onClose();
  }

  const submit = () =>
    run(async () => {
      // A refusal comes back as text and leaves the sheet open with the codes still typed. A
      // thrown failure is logged and shows a general message instead.
      const refusal = await submitPinForm(services.adult, shownMode, texts);
      refresh();
      if (refusal) setError(refusal);
      else close();
    }).catch((failure: unknown) => {
      logger.warn('adult_pin_failed', { error: failure });
      setError(PIN_FAILURE);
    });

  const bound = (name: keyof PinTexts) => ({
    value: texts[name],
    onChangeText: (text: string) => setTexts((typed) => ({ ...typed, [name]: text })),
  });
  // Goes to the last field shown: the confirmation when a new code is asked for, otherwise the
  // current code.
  const last = { error, onSubmitEditing: submit };

  return (
    <TaskSheet
      visible={mode !== null}
      title={title}
      sub="4 à 6 chiffres. Il n’est jamais enregistré en clair."
      label={action}
      isBusy={isBusy}
      onSubmit={submit}
      onClose={close}
    >
      {asksCurrent && (
        <PinField autoFocus label="Code actuel" {...bound('current')} {...(!asksNew && last)} />
      )}
      {asksNew && <PinField autoFocus={!asksCurrent} label="Nouveau code" {...bound('next')} />}
      {asksNew && <PinField label="Confirmer le code" {...bound('confirmation')} {...last} />}
    </TaskSheet>
  );
}
