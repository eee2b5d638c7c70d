/*
 * Runs the actions behind the source cards and tells the user how each one ended. A refresh tracks
 * its source as busy and puts a failure into `error` for a lasting banner, while the other actions
 * report both outcomes briefly. The list of busy ids lets several sources refresh at the same
 * time.
 */
import { useState } from 'react';
import { toFailureKind } from '@/core/base';
import type { Source } from '@/core/store';
import { failureSentence } from '@/features/sources/failure-sentence';
import { useApp, useFailureReport } from '@/state';
import { quoted, useToast } from '@/ui';
import { lacksChannels } from './source-status';

/** What the cards' buttons do. `onRefreshed` is called after each refresh that succeeds. */
export function useSourceActions(onRefreshed: (sourceId: string) => void) {
  const { platform, services, runImport, refresh } = useApp();
  const { importer, library, sourceHealth } = services;
  const toast = useToast();
  const report = useFailureReport();
  const [busyIds, setBusyIds] = useState<readonly string[]>([]);
  const [error, setError] = useState<string | null>(null);

  async function reimport({ id, name, type }: Source): Promise<void> {
    // Undefined means the source isn't a file and is fetched again; null means the user picked
    // nothing, so the refresh ends quietly before anything is marked busy.
    const file = type === 'm3u-file' ? await platform.pickPlaylistFile() : undefined;
    if (file === null) return;
    setBusyIds((ids) => [...ids, id]);
    await runImport(name, (onProgress) =>
      file ? importer.refreshFile(id, file.stream, onProgress) : importer.resync(id, onProgress),
    ).finally(() => {
      // Runs after success and failure alike, so a failed import doesn't leave its card disabled
      // or the picked file undiscarded. A failure still goes on to the caller and skips the steps
      // below.
      setBusyIds((ids) => ids.filter((other) => other !== id));
      file?.discard();
    });
    onRefreshed(id);
    // The source passed in dates from before the import, so its new state is read again. If its
    // channels are still lacking, or it has been removed meanwhile, nothing claims that it is up
    // to date.
    const source = (await library.sources()).find((other) => other.id === id);
    if (source && !lacksChannels(source)) toast('Source à jour');
  }

  function refreshSource(source: Source): Promise<void> {
    setError(null);
    // The failure is caught here, so card buttons can ignore the returned promise.
    return reimport(source).catch((failure: unknown) =>
      setError(`${quoted(source.name)} : ${failureSentence(toFailureKind(failure))}`),
    );
  }

  function announce(message: string): void {
    toast(message);
    refresh();
  }

  return {
    busyIds,
    error,
    clearError: () => setError(null),
    refreshSource,
    move: ({ id }: Source, direction: 'up' | 'down') =>
      sourceHealth
        .moveSource(id, direction)
        .then(refresh, report('source_not_moved', 'Impossible de changer l’ordre pour le moment.')),
    hideDead: ({ id }: Source) =>
      sourceHealth
        .hideDeadChannels(id)
        .then(
          (count) => announce(count > 1 ? `${count} chaînes masquées` : 'Chaîne masquée'),
          report('channels_not_hidden', 'Impossible de masquer ces chaînes.'),
        ),
    showHidden: ({ id }: Source) =>
      sourceHealth
        .showHiddenChannels(id)
        .then(
          () => announce('Chaînes réaffichées'),
          report('channels_not_shown', 'Impossible de réafficher ces chaînes.'),
        ),
    remove: ({ id }: Source) =>
      importer.removeSource(id).then(
        () => {
          // The banner may name a failed refresh of the source just removed.
          setError(null);
          announce('Source supprimée');
        },
        report('source_not_removed', 'Impossible de supprimer cette source.'),
      ),
  };
}
