/*
 * Adds a title to the watch list or takes it off, and shows the result as an icon, a label and a
 * toast.
 */
import { useState } from 'react';
import type { Poster } from '@/core/vod';
import { useApp, useFailureReport } from '@/state';
import { IconButton, stage, useToast } from '@/ui';

export type ListItem = Pick<Poster, 'kind' | 'id'>;

/** It doesn't look the list up: it starts as "add", even for a title that is listed already. */
export function ListButton({ kind, id }: ListItem) {
  const { services, refresh } = useApp();
  const toast = useToast();
  const report = useFailureReport();
  const [isListed, setListed] = useState(false);

  // The icon changes only once the service has saved the mark. A failed call skips the rest and
  // rejects, which the press handler turns into a report.
  async function toggle(): Promise<void> {
    await services.vod.setWatchlisted(id, !isListed);
    setListed(!isListed);
    // `isListed` still has its value from before the press, as setting state doesn't change it
    // within this call.
    toast(!isListed ? 'Ajouté à « À regarder »' : 'Retiré de « À regarder »');
    refresh();
  }

  return (
    <IconButton
      kind="stage"
      icon={isListed ? 'check' : 'plus'}
      label={isListed ? 'Retirer de « À regarder »' : 'Ajouter à « À regarder »'}
      pressedState={isListed}
      style={!isListed && { backgroundColor: stage.buttonHover }}
      onPress={() =>
        toggle().catch(report('mark_not_saved', kind === 'movie' ? 'Film non ajouté' : 'Série non ajoutée'))
      }
    />
  );
}
