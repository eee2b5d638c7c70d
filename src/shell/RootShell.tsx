import { StyleSheet, View } from 'react-native';
import { Onboarding } from '@/features/onboarding';
import { useApp } from '@/state';
import { colors, coveredProps, LayerProvider, useAsync } from '@/ui';
import { Shell } from './frame/Shell';
import { RouteMemory } from './routing/RouteMemory';
import { ShellContent } from './ShellContent';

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
          <Shell sourceAlert={sourceAlert}>
            <ShellContent />
          </Shell>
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
