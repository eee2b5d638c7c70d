import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SeasonLayer, useSeasonMoment } from '@/features/seasons';
import { contentInsets, door, navMode, OpenMoreContext, useApp, usePlayerPresentation } from '@/state';
import {
  AmbientBackdrop,
  AmbientProvider,
  ContentInsetsProvider,
  colors,
  dismissSheets,
  GlassTarget,
  Scrim,
  useHapticsPreference,
  useScreenLayout,
} from '@/ui';
import { FloatingDock } from './FloatingDock';
import { MoreSheet } from './MoreSheet';
import { TabFade } from './TabFade';

const SCRIM_BELOW_STATUS_BAR = 24;

/** The frame around every screen. `sourceAlert` says that one of the user's sources is in error. */
export function Shell({ children, sourceAlert }: { children: ReactNode; sourceAlert: boolean }) {
  const { prefs } = useApp();
  const { shell } = useScreenLayout();
  const safe = useSafeAreaInsets();
  const playing = usePlayerPresentation() === 'mini';
  const [isMoreShown, setMoreShown] = useState(false);
  const openMore = useCallback(() => setMoreShown(true), []);
  const hasSeason = useSeasonMoment() !== null;
  useHapticsPreference(prefs.haptics);
  useEffect(() => door.onEnter(dismissSheets), []);

  const insets = contentInsets({ mode: navMode(shell), safeTop: safe.top, safeBottom: safe.bottom, playing });

  return (
    <AmbientProvider>
      <View style={styles.root}>
        <GlassTarget style={styles.fill}>
          {/* Its previous colours show through the new ones, so it is remounted: otherwise a tint that was switched off would stay. */}
          <AmbientBackdrop key={String(hasSeason)} />
          {/* Held sideways, a phone has its camera or its buttons at a side. */}
          <View style={[styles.fill, { marginLeft: safe.left, marginRight: safe.right }]}>
            <OpenMoreContext value={openMore}>
              <ContentInsetsProvider value={insets}>
                <TabFade>{children}</TabFade>
              </ContentInsetsProvider>
            </OpenMoreContext>
          </View>
        </GlassTarget>
        <SeasonLayer />
        <Scrim
          edge="top"
          strength={0.92}
          reach={100}
          style={[styles.statusScrim, { height: safe.top + SCRIM_BELOW_STATUS_BAR }]}
        />
        <FloatingDock />
        <MoreSheet visible={isMoreShown} onClose={() => setMoreShown(false)} sourceAlert={sourceAlert} />
      </View>
    </AmbientProvider>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: colors.bg },
  fill: { flex: 1 },
  statusScrim: { zIndex: 5 },
});
