/*
 * Edits one team's score with a minus and a plus button around the number. It keeps no value of
 * its own: bump works out the next score from the value prop and hands it to onChange, and the
 * parent passes it back down. RoundButton adds the haptic tap and, through useHeldSteps, the
 * repeated steps of a held press.
 */
import { StyleSheet, View } from 'react-native';
import { clamp, withDe } from '@/core/base';
import { MAX_PICK_SCORE } from '@/core/picks';
import { SPORT_COLORS } from '@/features/matches';
import { haptic, PressTarget, radius, space, stage, T, tabular } from '@/ui';
import { useHeldSteps } from './useHeldSteps';

const BUTTON_SIDE = 56;

type ScoreStepperProps = { team: string; value: number; disabled?: boolean; onChange(value: number): void };

export function ScoreStepper({ team, value, disabled = false, onChange }: ScoreStepperProps) {
  // Starts from the value last passed down, so held steps add up only because the parent redraws
  // between them: 7 asks for 8, then 8 asks for 9. At the maximum, a further step hands back the
  // same score.
  const bump = (step: number) => onChange(clamp(value + step, 0, MAX_PICK_SCORE));
  return (
    <View role="group" aria-label={`Buts ${withDe(team)}`} style={styles.stepper}>
      <T variant="smallMeta" numberOfLines={1} color={SPORT_COLORS.dimInk} style={styles.team}>
        {team}
      </T>
      <View style={styles.row}>
        <RoundButton
          glyph="−"
          label={`Un but de moins pour ${team}`}
          disabled={disabled || value <= 0}
          onPress={() => bump(-1)}
        />
        <T
          aria-label={`${value} buts`}
          aria-live="polite"
          style={[styles.value, value >= 100 && styles.longValue]}
        >
          {value}
        </T>
        <RoundButton
          glyph="+"
          label={`Un but de plus pour ${team}`}
          disabled={disabled}
          onPress={() => bump(1)}
        />
      </View>
    </View>
  );
}

function RoundButton({
  glyph,
  label,
  disabled,
  onPress,
}: {
  glyph: string;
  label: string;
  disabled: boolean;
  onPress(): void;
}) {
  // Brings the long-press delay and handlers, while the onPress below deals with a plain tap.
  // Steps taken during a hold call onPress directly, without the haptic. When a held minus reaches
  // 0 the button becomes disabled, and passing that on here ends the hold.
  const held = useHeldSteps(onPress, disabled);
  return (
    <PressTarget
      {...held}
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={6}
      onPress={() => {
        haptic('select');
        onPress();
      }}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, disabled && styles.disabled]}
    >
      <T style={styles.glyph}>{glyph}</T>
    </PressTarget>
  );
}

/**
 * The round buttons have a width and an aspect ratio but no height, so they stay circles when they
 * shrink.
 */
const styles = StyleSheet.create({
  stepper: { flex: 1, gap: space.s1 },
  team: { textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  value: { ...tabular, minWidth: 42, fontSize: 28, lineHeight: 34, fontWeight: '700', textAlign: 'center' },
  longValue: { fontSize: 22 },
  // On a narrow phone the buttons shrink, not the score.
  button: {
    width: BUTTON_SIDE,
    aspectRatio: 1,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: stage.buttonHover,
  },
  pressed: { transform: [{ scale: 0.94 }] },
  disabled: { opacity: 0.35 },
  glyph: { fontSize: 26, lineHeight: 30 },
});
