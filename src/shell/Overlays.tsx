/*
 * Stacks the shell and its overlays in one window, where later siblings are drawn over earlier
 * ones. Whatever lies beneath a full player, an open salon or the onboarding stays mounted and
 * gets `coveredProps` instead, so it keeps its state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoalBanner } from '@/features/matches';
import { Onboarding } from '@/features/onboarding';
import { ServiceBrowse } from '@/features/partners';
import { PlayerHost } from '@/features/player';
import { RewardsHost } from '@/features/rewards';
import { SalonHost, useIsSalonOpen } from '@/features/salon';
import { useApp, usePlayerPresentation } from '@/state';
import { colors, coveredProps, GlassScope, LayerProvider } from '@/ui';

/** The overlays that stay mounted over the shell while the app runs, lowest first. */
export function Overlays({ children: shell }: { children: ReactNode }) {
  const isOnboarding = !useApp().prefs.onboardingCompleted;
  // Any presentation other than 'full' leaves the shell uncovered.
  const isUnderPlayer = usePlayerPresentation() === 'full';
  const isUnderSalon = useIsSalonOpen();

  // The salon and the player are siblings of the view they cover, not children, or they would be
  // covered along with the shell. Onboarding stands outside the outer view for the same reason.
  return (
    <View style={styles.window}>
      <View collapsable={false} style={styles.window} {...coveredProps(isOnboarding)}>
        <LayerProvider>
          <GlassScope>
            <View collapsable={false} style={styles.window} {...coveredProps(isUnderPlayer || isUnderSalon)}>
              {shell}
            </View>
            <SalonHost />
            <PlayerHost />
          </GlassScope>

          <ServiceBrowse />
        </LayerProvider>
        <GoalBanner />
        <RewardsHost />
      </View>
      {isOnboarding && <Onboarding />}
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: colors.bg },
});
