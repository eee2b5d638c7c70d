/*
 * Lays out the top of the live screen: the title with its actions, the mode switch and the
 * filters. It keeps no state. What it shows comes from `live` and the preferences, and a chosen
 * mode goes back through `live.chooseMode`.
 */
import { StyleSheet, View } from 'react-native';
import { SurpriseButton } from '@/features/channels';
import { HeadActions } from '@/features/inbox';
import { useApp } from '@/state';
import { PageHead, type Segment, Segmented, space, useScreenLayout } from '@/ui';
import { LiveChips } from './LiveChips';
import { liveSubtitle } from './live-copy';
import type { LiveState } from './useLive';
import type { LiveMode } from './useLiveSession';

const MODES: readonly Segment<LiveMode>[] = [
  { id: 'discover', label: 'Découvrir', icon: 'grid' },
  { id: 'guide', label: 'Guide TV', icon: 'guide' },
];

export function LiveHead({ live }: { live: LiveState }) {
  const { prefs } = useApp();
  const { compact, pad } = useScreenLayout();
  const header = live.header.data;
  // Built here once because it has two possible places: among the title's actions on a wide
  // screen, or on a line of its own on a compact one. The two conditions are opposites, so it is
  // rendered exactly once.
  const modeSwitch = (
    <Segmented
      label="Mode d’affichage"
      segments={MODES}
      value={live.mode}
      onChange={live.chooseMode}
      stretch={compact}
    />
  );

  return (
    <View style={styles.head}>
      <PageHead
        title="Direct"
        sub={header ? liveSubtitle(header, prefs.preferredLanguages, compact) : ''}
        actions={
          <>
            {!compact && modeSwitch}
            <SurpriseButton />
            <HeadActions />
          </>
        }
      />
      {compact && <View style={[styles.modeLine, { paddingHorizontal: pad }]}>{modeSwitch}</View>}
      <LiveChips live={live} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { marginBottom: space.s3 },
  modeLine: { marginBottom: space.s3 },
});
