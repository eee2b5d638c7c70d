import { createStandardRouterNavigator, type NavigatorContentProps } from 'expo-router';
// The router of Expo's own stack. Unlike the one exported by name, it opens a second film over the first.
import { StackRouter } from 'expo-router/build/layouts/stack-router';
import { useEffect, useLayoutEffect } from 'react';
import { Keyboard, Platform, StyleSheet, View } from 'react-native';
import { door, ScreenScope, TABS, usePlayerPresentation } from '@/state';
import { coveredProps } from '@/ui';

const Stack = createStandardRouterNavigator(StackedScreens, StackRouter);

/**
 * The stack of routes. A tab appears in it only once: going back to one brings it forward as it was left. So does
 * the opener, which would otherwise be left behind when a second link follows at once.
 */
export function Screens() {
  useEffect(() => door.open(), []);

  return (
    <Stack>
      {TABS.map((tab) => (
        <Stack.Screen key={tab} name={tab.slice(1) || 'index'} dangerouslySingular />
      ))}
      <Stack.Screen name="ouvrir" dangerouslySingular />
    </Stack>
  );
}

/** Plain views rather than Android's own stack, which isn't made to have its screens change places. */
function StackedScreens({ state, descriptors }: NavigatorContentProps<object>) {
  const isUnderPlayer = usePlayerPresentation() === 'full';
  const frontKey = state.routes[state.index]?.key;
  // In an order of their own, since a view that moves among its siblings can lose its scroll.
  const keys = state.routes.map(({ key }) => key).sort();

  // On the phone, a field keeps the keyboard even once its screen is hidden.
  useLayoutEffect(
    () => (frontKey && Platform.OS !== 'web' ? () => Keyboard.dismiss() : undefined),
    [frontKey],
  );

  return keys.map((key) => {
    const isBehind = key !== frontKey;
    return (
      <View
        key={key}
        collapsable={false}
        style={[StyleSheet.absoluteFill, isBehind && styles.hidden]}
        {...coveredProps(isBehind)}
      >
        <ScreenScope isCovered={isBehind || isUnderPlayer}>{descriptors[key]?.render()}</ScreenScope>
      </View>
    );
  });
}

const styles = StyleSheet.create({
  // Under `display: 'none'` Android destroys the views, and in a browser a long list measures its rows as
  // empty. Either way the scroll is lost.
  hidden: { opacity: 0, pointerEvents: 'none', ...(Platform.OS === 'web' && { visibility: 'hidden' }) },
});
