/*
 * Shows the app's version and counts taps on it. Once `tapEgg` says the taps have fired, an emoji
 * rain, a toast and a haptic follow.
 */
import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import { systemClock } from '@/core/base';
import { type EggState, tapEgg } from '@/core/rewards';
import { emitReward, useApp } from '@/state';
import { haptic, PressTarget, space, T, useToast } from '@/ui';

const RAIN = ['🌊', '📺', '🍿', '✨', '🎬', '🏆'];

export function VersionEgg() {
  const { version } = useApp().platform;
  const toast = useToast();
  // The count lives in a ref because nothing on screen depends on it, so a tap needs no render.
  const taps = useRef<EggState>({ count: 0, at: 0 });

  function tap(): void {
    const { state, fired } = tapEgg(taps.current, systemClock());
    // Stored before the early return, or the next tap would start from the old state.
    taps.current = state;
    if (!fired) return;
    emitReward({ type: 'rain', emojis: RAIN });
    toast('🌊 Vous avez trouvé le secret d’Ivro !');
    haptic('success');
  }

  return (
    <PressTarget
      accessibilityRole="text"
      aria-label={version ? `Ivro, version ${version}` : 'Ivro'}
      style={styles.line}
      onPress={tap}
    >
      <T variant="smallMeta" muted selectable={false}>
        {version ? `Ivro · version ${version}` : 'Ivro'}
      </T>
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  line: { alignSelf: 'center', padding: space.s4, marginTop: -space.s4 },
});
