/*
 * Draws the main group of playback buttons: channel changes at the outside, ten-second skips
 * within them, and play or pause in the middle. It holds no state: `view` decides which buttons
 * appear and how they look, and each press goes straight to a function of `actions`. The caller's
 * children close the row.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { isRunning, type PlayerStatus, SKIP_MS } from '@/core/playback';
import type { PlayerActions } from '@/features/player/player-actions';
import type { PlayerView } from '@/features/player/player-view';
import { Icon, IconButton, isActive, PLAYER_PLAY_BUTTON, PressTarget, radius, stage, Text } from '@/ui';

type TransportProps = { view: PlayerView; actions: PlayerActions; children: ReactNode };

export function Transport({ view, actions, children }: TransportProps) {
  // `zap` may be missing, and then neither channel button is drawn. The skips depend on
  // `view.isLive` instead, so the two pairs come and go independently.
  const { zap, seekBy } = actions;
  return (
    <View style={styles.group}>
      {zap && <IconButton kind="stage" icon="prev" label="Chaîne précédente (↑)" onPress={() => zap(-1)} />}
      {!view.isLive && <SkipButton direction={-1} onSeekBy={seekBy} />}
      <PlayButton status={view.status} onPress={actions.togglePause} />
      {!view.isLive && <SkipButton direction={1} onSeekBy={seekBy} />}
      {zap && <IconButton kind="stage" icon="next" label="Chaîne suivante (↓)" onPress={() => zap(1)} />}
      {children}
    </View>
  );
}

/**
 * Loading swaps the icon for a spinner but leaves the button pressable. Its label and its icon
 * both come from `isRunning`, so they can't disagree about what a press will do.
 */
function PlayButton({ status, onPress }: { status: PlayerStatus; onPress(): void }) {
  return (
    <PressTarget
      role="button"
      accessibilityLabel={isRunning(status) ? 'Pause' : 'Lecture'}
      onPress={onPress}
      style={(state) => [styles.disc, styles.play, isActive(state) && styles.touchedPlay]}
    >
      {status === 'loading' ? (
        <ActivityIndicator color={stage.ink} aria-label="Chargement du flux" />
      ) : (
        <Icon name={isRunning(status) ? 'pause' : 'play'} size={26} color={stage.ink} />
      )}
    </PressTarget>
  );
}

/**
 * The direction is the sign of the jump: -1 hands `-SKIP_MS` to `onSeekBy`, a relative offset and
 * not a position. The spoken label and the "10" on the button are fixed text, so they must be
 * changed along with `SKIP_MS`. The hit slop widens the 44-point disc to a 56-point target.
 */
function SkipButton({ direction, onSeekBy }: { direction: -1 | 1; onSeekBy(ms: number): void }) {
  const isBack = direction === -1;
  return (
    <PressTarget
      role="button"
      accessibilityLabel={isBack ? 'Reculer de 10 secondes (←)' : 'Avancer de 10 secondes (→)'}
      hitSlop={6}
      onPress={() => onSeekBy(direction * SKIP_MS)}
      style={(state) => [styles.disc, styles.skip, isActive(state) && styles.touchedSkip]}
    >
      <Icon name={isBack ? 'prev' : 'next'} size={18} color={stage.fg} />
      <Text style={styles.seconds}>10</Text>
    </PressTarget>
  );
}

/**
 * The touched styles come last in each button's style list, so their background wins over the
 * resting one.
 */
const styles = StyleSheet.create({
  group: { flexDirection: 'row', alignItems: 'center', gap: 6, pointerEvents: 'box-none' },
  disc: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  play: { width: PLAYER_PLAY_BUTTON, height: PLAYER_PLAY_BUTTON, backgroundColor: stage.white },
  touchedPlay: { backgroundColor: stage.playHover },
  skip: { width: 44, height: 44 },
  touchedSkip: { backgroundColor: stage.buttonHover },
  seconds: { fontSize: 10, lineHeight: 12, fontWeight: '700', color: stage.fg },
});
