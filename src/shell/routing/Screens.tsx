import { createStandardRouterNavigator, type NavigatorContentProps } from 'expo-router';
// The router of Expo's own stack. Unlike the one exported by name, it opens a second film over the first.
import { StackRouter } from 'expo-router/build/layouts/stack-router';
import { useEffect, useLayoutEffect, useState } from 'react';
import { Keyboard, Platform, StyleSheet, View } from 'react-native';
import { door, ScreenScope, TABS, usePlayerPresentation } from '@/state';
import { coveredProps } from '@/ui';
import { keptPages } from './kept-pages';

const TAB_SCREENS = TABS.map((tab) => tab.slice(1) || 'index');

const Stack = createStandardRouterNavigator(StackedScreens, StackRouter);

/**
 * The stack of routes. A tab appears in it only once: going back to one brings it forward as it was left. So does
 * the opener, which would otherwise be left behind when a second link follows at once.
 */
export function Screens() {
  useEffect(() => door.open(), []);

  return (
    <Stack>
      {TAB_SCREENS.map((name) => (
        <Stack.Screen key={name} name={name} dangerouslySingular />
      ))}
      <Stack.Screen name="ouvrir" dangerouslySingular />
    </Stack>
  );
}

/**
 * Plain views rather than Android's own stack, which isn't made to have its screens change places. The tabs stay
 * mounted, and so do the last pages shown; an older one is built again when Back reaches it. Kept for ever, the
 * films of one evening would fill the phone's memory.
 */
function StackedScreens({ state, descriptors }: NavigatorContentProps<object>) {
  const isUnderPlayer = usePlayerPresentation() === 'full';
  const frontKey = state.routes[state.index]?.key;
  const pages = state.routes.filter(({ name }) => !TAB_SCREENS.includes(name)).map(({ key }) => key);
  const [shownPages, setShownPages] = useState<readonly string[]>([]);
  const kept = keptPages(shownPages, pages, frontKey);
  if (kept !== shownPages) setShownPages(kept);
  // In an order of their own, since a view that moves among its siblings can lose its scroll.
  const keys = state.routes
    .map(({ key }) => key)
    .filter((key) => kept.includes(key) || !pages.includes(key))
    .sort();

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
