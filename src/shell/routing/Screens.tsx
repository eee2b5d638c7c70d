import { DarkTheme, Stack, ThemeProvider, useIsFocused } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { door, ScreenScope, TABS, usePlayerPresentation } from '@/state';

// Screens are transparent, over the shell's backdrop, and the shell does their fading.
const THEME = { ...DarkTheme, colors: { ...DarkTheme.colors, background: 'transparent' } };
const SCREEN_OPTIONS = { headerShown: false, animation: 'none' } as const;

/** The stack of routes. A tab stands in it once: going back to one brings it forward as it was left. */
export function Screens() {
  useEffect(() => door.open(), []);

  return (
    <ThemeProvider value={THEME}>
      <Stack screenOptions={SCREEN_OPTIONS} screenLayout={scopedScreen}>
        {TABS.map((tab) => (
          <Stack.Screen key={tab} name={tab.slice(1) || 'index'} dangerouslySingular />
        ))}
      </Stack>
    </ThemeProvider>
  );
}

function scopedScreen({ children }: { children: ReactNode }) {
  return <StackedScreen>{children}</StackedScreen>;
}

function StackedScreen({ children }: { children: ReactNode }) {
  const isInFront = useIsFocused();
  const isUnderPlayer = usePlayerPresentation() === 'full';
  return <ScreenScope isCovered={!isInFront || isUnderPlayer}>{children}</ScreenScope>;
}
