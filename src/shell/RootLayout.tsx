/*
 * Starts the app and shows the stage it has reached: the splash while it loads, a failure with a
 * way to retry, or the running shell. The state providers mount only once boot is ready, because
 * they take the platform, services and preferences that it yields.
 */
import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FrenchProvider } from '@/features/languages';
import { PartnerBrowseProvider } from '@/features/partners';
import { detectFormFactor } from '@/platform';
import { AppStateProvider } from '@/state';
import { colors, LayoutProvider, ToastProvider } from '@/ui';
import { BootFailure } from './boot/BootFailure';
import { useBoot } from './boot/useBoot';
import { RootShell } from './RootShell';
import { Splash } from './splash';

/**
 * Read once when the module loads, so it stays the same through re-renders and retries.
 */
const FORM_FACTOR = detectFormFactor();

export function RootLayout() {
  const [boot, retry] = useBoot();

  // The splash comes last, so it is drawn above the rest, and it stays mounted in each state with
  // only `visible` changing.
  return (
    <SafeAreaProvider style={styles.window}>
      <LayoutProvider formFactor={FORM_FACTOR}>
        <StatusBar style="light" />
        {/* Android would put a white ground under its buttons on a phone in the light theme. */}
        <NavigationBar style="light" />
        {boot.status === 'failed' && <BootFailure kind={boot.kind} detail={boot.detail} onRetry={retry} />}
        {boot.status === 'ready' && (
          <ToastProvider>
            <AppStateProvider platform={boot.platform} services={boot.services} initialPrefs={boot.prefs}>
              <Root />
            </AppStateProvider>
          </ToastProvider>
        )}
        <Splash visible={boot.status === 'loading'} />
      </LayoutProvider>
    </SafeAreaProvider>
  );
}

/** The providers that need the app state. */
function Root() {
  // The order matters: an inner provider can read the context of an outer one, not the reverse.
  return (
    <PartnerBrowseProvider>
      <FrenchProvider>
        <RootShell />
      </FrenchProvider>
    </PartnerBrowseProvider>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: colors.bg },
});
