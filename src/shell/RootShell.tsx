import { StyleSheet, View } from 'react-native';
import { Onboarding } from '@/features/onboarding';
import { useApp } from '@/state';
import { colors, coveredProps, LayerProvider, useAsync } from '@/ui';
import { ImportBanner } from './banners/ImportBanner';
import { OfflineBanner } from './banners/OfflineBanner';
import { Shell } from './frame/Shell';
import { RouteMemory } from './routing/RouteMemory';
import { Screens } from './routing/Screens';

// Built once, so that a refresh which redraws the root doesn't redraw the navigator too.
const CONTENT = (
  <>
    <Screens />
    <ImportBanner />
    <OfflineBanner />
  </>
);

/** The running app: the shell, and over it what lives for the whole run. */
export function RootShell() {
  const { prefs, services, version } = useApp();
  const { data: sources } = useAsync(() => services.library.sources(), [services, version]);
  const sourceAlert = sources?.some(({ status }) => status === 'error') ?? false;
  const isOnboarding = !prefs.onboardingCompleted;

  return (
    <View style={styles.window}>
      <View collapsable={false} style={styles.window} {...coveredProps(isOnboarding)}>
        <LayerProvider>
          <Shell sourceAlert={sourceAlert}>{CONTENT}</Shell>
        </LayerProvider>
      </View>
      {isOnboarding && <Onboarding />}
      <RouteMemory />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: colors.bg },
});
