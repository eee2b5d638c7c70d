/*
 * Offers the download control in two shapes, a labelled toggle for a film and a round icon button
 * for an episode. Both take their look, percentage and press handler from one shared hook, so the
 * same state leads to the same action in either place.
 */
import { router } from 'expo-router';
import { orNull } from '@/core/base';
import { downloadButtonLook } from '@/features/downloads/item-state';
import { useDownloadsSupported, useItemDownload } from '@/features/downloads/useDownloads';
import { useApp, useLogger } from '@/state';
import { IconButton, LabelledToggle } from '@/ui';

const EPISODE_CONTROL = { size: 44, hitSlop: 6 };

type ControlProps = { itemId: string; title: string; onStart: () => void };

/** A film's download control. */
export function DownloadButton({ wide, ...item }: ControlProps & { wide: boolean }) {
  const { look, percent, press } = useDownloadControl(item);
  return <LabelledToggle {...look} figure={percent} wide={wide} onPress={press} />;
}

export function EpisodeDownload(item: ControlProps) {
  const { look, percent, press } = useDownloadControl(item);
  // Asked after the control's own hooks, so that returning early never changes how many hooks run.
  if (!useDownloadsSupported()) return null;
  return (
    <IconButton
      {...EPISODE_CONTROL}
      kind="round"
      icon={look.icon}
      iconSize={19}
      figure={percent}
      label={look.label}
      pressedState={look.on}
      onPress={press}
    />
  );
}

/** `percent` stands in for the icon while the download runs, as that icon is the one of a download not begun. */
function useDownloadControl({ itemId, title, onStart }: ControlProps) {
  const { downloads } = useApp().services;
  const logger = useLogger();
  const state = useItemDownload(itemId);

  function press(): void {
    // An expired download starts over like a new one and a failed one is retried in place. The
    // other states open the downloads route with this item as `focus`, encoded so that an id
    // holding `&` or `#` can't break the query.
    if (state.kind === 'none' || state.kind === 'expired') onStart();
    else if (state.kind === 'failed')
      void orNull(() => downloads.retry(itemId), logger, 'download_not_retried');
    else router.navigate(`/downloads?focus=${encodeURIComponent(itemId)}`);
  }
  const percent = state.kind === 'running' ? state.percent : null;
  return { look: downloadButtonLook(state, title), percent, press };
}
