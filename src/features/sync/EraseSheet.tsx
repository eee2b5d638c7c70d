/*
 * Asks for confirmation, then has the sync service delete the data held on the server. The sheet
 * stays busy during the call and closes whatever the outcome, so a toast carries the result.
 */
import { orNull } from '@/core/base';
import type { SyncService } from '@/core/sync';
import { useLogger } from '@/state';
import { TaskSheet, useBusy, useToast } from '@/ui';

type EraseSheetProps = { visible: boolean; service: SyncService; onClose: () => void };

export function EraseSheet({ visible, service, onClose }: EraseSheetProps) {
  const logger = useLogger();
  const toast = useToast();
  const { isBusy, run } = useBusy();

  const erase = () =>
    run(async () => {
      // A call that throws is logged and gives null, while a refusal comes back as a result with
      // its own reason. Null has no reason, so it falls back to the general sentence.
      const result = await orNull(() => service.deleteRemote(), logger, 'sync_not_erased');
      onClose();
      if (result?.ok) toast('Données synchronisées supprimées. La synchronisation est désactivée ici.');
      else toast(result?.reason ?? 'La suppression a échoué. Réessayez.', 'error');
    });

  return (
    <TaskSheet
      visible={visible}
      title="Supprimer les données synchronisées ?"
      sub="Le serveur oublie tout ce que vos appareils ont partagé, et la synchronisation s’arrête sur cet appareil. Vos autres appareils gardent leurs données et continuent tant qu’ils restent synchronisés. Un téléphone perdu reste parmi eux jusqu’à ce qu’ils rejoignent une nouvelle synchronisation, avec un nouveau code."
      label="Supprimer"
      busyLabel="Suppression…"
      isBusy={isBusy}
      onSubmit={erase}
      onClose={onClose}
    />
  );
}
