/*
 * Asks for a new passphrase twice and saves the configuration in a file encrypted with it. The
 * strength is worked out again on every render to drive the hint and the bar, while the check that
 * can refuse the export runs on submit. The busy flag and the error come from `useBackupTask`.
 * Success and closing both pass through `leave`, so the passphrase does not stay in the form.
 */
import { useState } from 'react';
import { assessPassphrase, type BackupService } from '@/core/sync';
import { Field, List, SwitchRow, TaskSheet } from '@/ui';
import { passphraseRefusal } from './backup-copy';
import { saveBackupFile } from './backup-files';
import { StrengthBar } from './StrengthBar';
import { useBackupTask } from './useBackupTask';

/**
 * The form before typing and again after leaving. The adult PIN goes into the file only if the
 * user switches it on each time.
 */
const EMPTY_FORM = { passphrase: '', confirmation: '', includeAdultPin: false };

type ExportSheetProps = { visible: boolean; service: BackupService; onClose: () => void; onDone: () => void };

export function ExportSheet({ visible, service, onClose, onDone }: ExportSheetProps) {
  const [form, setForm] = useState(EMPTY_FORM);
  const { isBusy, error, setError, run, fail } = useBackupTask();
  const { passphrase, confirmation, includeAdultPin } = form;
  const { strength, hint } = assessPassphrase(passphrase);
  // Merges into the current form and not the rendered one, so two changes made before the next
  // render do not undo each other.
  const change = (part: Partial<typeof EMPTY_FORM>) => setForm((current) => ({ ...current, ...part }));

  function leave(tell: () => void): void {
    setForm(EMPTY_FORM);
    setError(null);
    tell();
  }

  // The keyboard's submit key on the confirmation field gets here without passing `isReady`, so
  // the passphrase has to be checked again at this point.
  async function submit(): Promise<void> {
    const refusal = passphraseRefusal(passphrase, confirmation);
    if (refusal) return setError(refusal);
    // Two failures, two texts. An error from the encryption reaches `run` and shows its fallback;
    // one from saving is handled inside by `fail` and goes no further. The form is kept in both
    // cases, so the user can try again without retyping.
    await run('L’export a échoué. Réessayez.', async () => {
      const sealed = await service.exportConfig(passphrase, undefined, { includeAdultPin });
      await saveBackupFile(sealed).then(
        () => leave(onDone),
        (failure: unknown) => fail(failure, 'Le fichier n’a pas pu être partagé. Réessayez.'),
      );
    });
  }

  return (
    <TaskSheet
      visible={visible}
      title="Exporter ma configuration"
      sub="Sources, favoris, historique, reprises et préférences, dans un seul fichier chiffré. La phrase de passe ne peut pas être retrouvée : notez-la."
      label="Exporter"
      busyLabel="Chiffrement…"
      isBusy={isBusy}
      isReady={passphrase !== ''}
      onSubmit={submit}
      onClose={() => leave(onClose)}
    >
      <Field
        autoFocus
        secureTextEntry
        autoComplete="new-password"
        label="Phrase de passe"
        hint={passphrase ? hint : 'Au moins 8 caractères.'}
        readOnly={isBusy}
        value={passphrase}
        onChangeText={(text) => change({ passphrase: text })}
      />
      {passphrase !== '' && <StrengthBar strength={strength} />}
      <Field
        secureTextEntry
        autoComplete="new-password"
        label="Confirmer la phrase de passe"
        error={error}
        readOnly={isBusy}
        value={confirmation}
        onChangeText={(text) => change({ confirmation: text })}
        onSubmitEditing={submit}
      />
      <List>
        <SwitchRow
          title="Inclure le code adulte"
          disabled={isBusy}
          value={includeAdultPin}
          onChange={(isOn) => change({ includeAdultPin: isOn })}
        />
      </List>
    </TaskSheet>
  );
}
