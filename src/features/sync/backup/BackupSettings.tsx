/*
 * Offers the export and import of an encrypted configuration and carries out what has to follow a
 * restore. Export is opened by a flag, import by the picked file itself: the import sheet is
 * visible for as long as `picked` is set. Both sheets work through the same `BackupService`. After
 * a restore, `finishRestore` lets go of the file, brings the app up to date, and then imports the
 * new sources one by one.
 */
import { useState } from 'react';
import { BackupService, type RestoreResult } from '@/core/sync';
import { useApp, useFailureReport } from '@/state';
import { ActionRow, List, SettingsGroup, useToast } from '@/ui';
import { restoredMessage } from './backup-copy';
import { type PickedBackupFile, pickBackupFile } from './backup-files';
import { ExportSheet } from './ExportSheet';
import { ImportSheet } from './ImportSheet';
import { explanationFor } from './restored-alerts';

export function BackupSettings() {
  const { platform, services, runImport, refresh, updatePreferences, ensureAlertPermission } = useApp();
  const toast = useToast();
  const report = useFailureReport();
  const [isExporting, setExporting] = useState(false);
  // Picking resolves to null when no file was chosen, which leaves the import sheet closed.
  const [picked, setPicked] = useState<PickedBackupFile | null>(null);
  const { store, secrets, adult, importer } = services;
  const { scrypt, logger, now } = platform.adapters;
  // This can be a new instance on each render, so a preview made by one may be restored through
  // another. Nothing the two steps share may live on the instance alone.
  const service = new BackupService({ store, secrets, adult, scrypt, logger, now });

  function dropFile(): void {
    picked?.discard();
    setPicked(null);
  }

  /** On a new phone nobody has allowed alerts yet, and the restored ones would never show. */
  async function allowAlerts(): Promise<void> {
    // A permission already granted or refused is left as it is. With no restored alert switched on
    // there is no explanation either, and the user is not asked.
    if ((await services.alerts.permission()) !== 'undetermined') return;
    const explanation = await explanationFor(services);
    if (explanation) await ensureAlertPermission(explanation);
  }

  // Dropping the file comes first because it closes the import sheet; the slower steps then run
  // behind the settings screen. Each later step catches its own failure, so none of them can make
  // a finished restore look like a failed one.
  async function finishRestore(outcome: RestoreResult): Promise<void> {
    dropFile();
    refresh();
    toast(restoredMessage(outcome));
    // An empty change publishes what is stored.
    await updatePreferences({}).catch(report('preferences_not_reloaded'));
    // The sources don't wait for the answer.
    allowAlerts().catch(report('restored_alerts_not_allowed'));
    // One source at a time, each with its own catch: if the first of two sources fails, it is
    // reported and the second is still imported.
    for (const sourceId of outcome.newSourceIds) {
      await runImport('Synchronisation de vos sources', (onProgress) =>
        importer.resync(sourceId, onProgress),
      ).catch(report('restored_source_not_imported'));
    }
  }

  return (
    <SettingsGroup
      title="Sauvegarde et transfert"
      hint="Retrouvez tout sur un autre appareil en un geste. Le fichier est chiffré par une phrase de passe que vous seul connaissez."
    >
      <List>
        <ActionRow
          icon="lock"
          title="Exporter ma configuration"
          hint="Sources, favoris, historique et préférences dans un fichier chiffré"
          onPress={() => setExporting(true)}
        />
        <ActionRow
          icon="file"
          title="Importer une configuration"
          hint="Choisissez un fichier .ivro créé par Ivro"
          onPress={() =>
            pickBackupFile(platform).then(
              setPicked,
              report('backup_not_picked', 'Le fichier n’a pas pu être ouvert.'),
            )
          }
        />
      </List>
      <ExportSheet
        visible={isExporting}
        service={service}
        onClose={() => setExporting(false)}
        onDone={() => {
          setExporting(false);
          toast('Configuration exportée');
        }}
      />
      <ImportSheet picked={picked} service={service} onClose={dropFile} onRestored={finishRestore} />
    </SettingsGroup>
  );
}
