/*
 * Restores a picked backup in two stages within one sheet: the passphrase opens the file as a
 * preview, then the user confirms what will be restored. `opened` decides the stage, being null
 * until a read succeeds. Visibility depends on `picked` alone, which the parent owns, so the
 * preview has to outlast it while the sheet closes. Both stages share one busy flag and one error.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  adultPinNote,
  type BackupPreview,
  type BackupService,
  type BackupSummary,
  type RestoreResult,
  summaryLines,
} from '@/core/sync';
import { PinField } from '@/features/adult';
import {
  ErrorNote,
  EXIT_PRESENCE_MS,
  Field,
  List,
  panelLook,
  SwitchRow,
  space,
  T,
  TaskSheet,
  useLastKnown,
  usePresence,
} from '@/ui';
import type { PickedBackupFile } from './backup-files';
import { useBackupTask } from './useBackupTask';

/**
 * The sheet reads `picked` but does not discard it. That falls to the parent, in `onClose` and in
 * `onRestored`.
 */
type ImportSheetProps = {
  picked: PickedBackupFile | null;
  service: BackupService;
  onClose: () => void;
  onRestored: (outcome: RestoreResult) => void;
};

/**
 * Both values are taken during the same read, so the second stage can render without waiting for
 * anything.
 */
type Opened = { preview: BackupPreview; deviceHasPin: boolean };

export function ImportSheet({ picked, service, onClose, onRestored }: ImportSheetProps) {
  const [passphrase, setPassphrase] = useState('');
  const [opened, setOpened] = useState<Opened | null>(null);
  // Null while this device's PIN is to be kept.
  const [currentPin, setCurrentPin] = useState<string | null>(null);
  const { isBusy, error, setError, run } = useBackupTask();
  // `picked` turns null as soon as the sheet starts to close, while the subtitle with the file
  // name is still on screen.
  const fileName = useLastKnown(picked?.name ?? null);
  // The preview stays until the sheet has gone: otherwise the first stage would flash by, and its field would
  // raise the keyboard.
  const isPresent = usePresence(picked !== null, EXIT_PRESENCE_MS);
  // Setting state during render makes React render again at once. The check on `opened` ends this
  // after one extra pass, because it is null by then.
  if (!isPresent && opened) setOpened(null);

  // Clears what was typed but leaves `opened` alone: resetting it here would bring back the first
  // stage during the closing animation.
  function forget(): void {
    setPassphrase('');
    setCurrentPin(null);
    setError(null);
  }

  // The guard matters for the keyboard's submit key, which does not look at `isReady`.
  async function read(): Promise<void> {
    if (!picked || !passphrase) return;
    await run('Le fichier n’a pas pu être lu. Rien n’a été modifié.', async () => {
      // After a wrong passphrase the user can simply try again, since `read` on the picked file
      // may be called more than once.
      const preview = await service.previewImport(await picked.read(), passphrase);
      // The stage changes only once both calls have succeeded. If the PIN lookup fails, the
      // passphrase stage stays and shows the error.
      setOpened({ preview, deviceHasPin: await service.deviceHasAdultPin() });
    });
  }

  const restore = ({ preview }: Opened) =>
    run('La restauration a échoué. Rien n’a été modifié.', async () => {
      // A null PIN sends no option, and the device keeps its own. With the switch on and 1234
      // typed, the options are `{ replaceAdultPin: { currentPin: '1234' } }`.
      const outcome = await service.restore(
        preview,
        currentPin === null ? {} : { replaceAdultPin: { currentPin } },
      );
      forget();
      onRestored(outcome);
    });

  function close(): void {
    forget();
    onClose();
  }

  // Shared by both stages, so closing either one also forgets the passphrase and the PIN.
  const sheet = { visible: picked !== null, isBusy, onClose: close };
  if (!opened) {
    return (
      <TaskSheet
        {...sheet}
        title="Importer une configuration"
        sub={`Fichier : ${fileName}. Saisissez la phrase de passe choisie à l’export.`}
        label="Lire le fichier"
        busyLabel="Lecture…"
        isReady={passphrase !== ''}
        onSubmit={read}
      >
        <Field
          autoFocus
          secureTextEntry
          autoComplete="current-password"
          label="Phrase de passe"
          error={error}
          readOnly={isBusy}
          value={passphrase}
          onChangeText={setPassphrase}
          onSubmitEditing={read}
        />
      </TaskSheet>
    );
  }

  const { summary } = opened.preview;
  const pinNote = adultPinNote(summary, opened.deviceHasPin, currentPin !== null);
  // `currentPin` is both the switch and the text. Null means off and is ready to restore;
  // switching on makes it an empty string, which blocks the button until something is typed;
  // switching off returns it to null and drops what was typed.
  return (
    <TaskSheet
      {...sheet}
      title="Restaurer cette configuration ?"
      sub="Les sources s’ajoutent à celles de cet appareil, favoris et historique sont fusionnés. Rien n’est supprimé."
      label="Restaurer"
      busyLabel="Restauration…"
      isReady={currentPin !== ''}
      onSubmit={() => restore(opened)}
    >
      <View style={styles.blocks}>
        <Summary summary={summary} />
        {pinNote && <T variant="meta">{pinNote}</T>}
        {summary.adultPin && opened.deviceHasPin && (
          <List>
            <SwitchRow
              title="Remplacer le code adulte par celui de la sauvegarde"
              disabled={isBusy}
              value={currentPin !== null}
              onChange={(isOn) => setCurrentPin(isOn ? '' : null)}
            />
          </List>
        )}
        {currentPin !== null && (
          <PinField
            label="Code adulte actuel de cet appareil"
            readOnly={isBusy}
            value={currentPin}
            onChangeText={setCurrentPin}
          />
        )}
        <ErrorNote text={error} />
      </View>
    </TaskSheet>
  );
}

/**
 * The first line becomes the headline and the rest are details. The details use their own text as
 * key, so no two of them may be identical.
 */
function Summary({ summary }: { summary: BackupSummary }) {
  const [headline, ...details] = summaryLines(summary);
  return (
    <View style={styles.summary}>
      <T variant="ui">{headline}</T>
      {details.map((line) => (
        <T key={line} variant="meta" muted>
          {line}
        </T>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: space.s3 },
  summary: { ...panelLook, gap: space.s1, padding: space.s4 },
});
