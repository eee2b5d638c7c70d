import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { orNull } from '@/core/base';
import { downloadButtonLook } from '@/features/downloads/item-state';
import { useDownloadsSupported, useItemDownload } from '@/features/downloads/useDownloads';
import { useApp, useLogger } from '@/state';
import { colors, IconButton, LabelledToggle, PressTarget, radius, T, tabular } from '@/ui';

const EPISODE_CONTROL = { size: 44, hitSlop: 6 };

type ControlProps = { itemId: string; title: string; onStart: () => void };

/** A film's download control. */
export function DownloadButton({ wide, ...item }: ControlProps & { wide: boolean }) {
  const { look, press } = useDownloadControl(item);
  return <LabelledToggle {...look} wide={wide} onPress={press} />;
}

/** An episode's download control, which shows its percentage while it runs. */
export function EpisodeDownload(item: ControlProps) {
  const { state, look, press } = useDownloadControl(item);
  if (!useDownloadsSupported()) return null;

  if (state.kind === 'running' && state.percent !== null) {
    return (
      <PressTarget
        role="button"
        aria-label={look.label}
        hitSlop={EPISODE_CONTROL.hitSlop}
        onPress={press}
        style={styles.disc}
      >
        <T variant="meta" style={[styles.percent, tabular]}>
          {state.percent}
        </T>
      </PressTarget>
    );
  }
  return (
    <IconButton
      {...EPISODE_CONTROL}
      kind="round"
      icon={look.icon}
      iconSize={19}
      label={look.label}
      pressedState={look.on}
      onPress={press}
    />
  );
}

function useDownloadControl({ itemId, title, onStart }: ControlProps) {
  const { downloads } = useApp().services;
  const logger = useLogger();
  const state = useItemDownload(itemId);

  function press(): void {
    if (state.kind === 'none' || state.kind === 'expired') onStart();
    else if (state.kind === 'failed')
      void orNull(() => downloads.retry(itemId), logger, 'download_not_retried');
    else router.navigate(`/downloads?focus=${encodeURIComponent(itemId)}`);
  }
  return { state, look: downloadButtonLook(state, title), press };
}

const styles = StyleSheet.create({
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: EPISODE_CONTROL.size,
    height: EPISODE_CONTROL.size,
    borderRadius: radius.pill,
    backgroundColor: colors.fgSoft,
  },
  percent: { fontWeight: '700' },
});
