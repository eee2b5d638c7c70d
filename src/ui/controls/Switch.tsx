/*
 * Draws an on/off switch that holds no state: a press hands the opposite of `value` to `onChange`,
 * and the knob moves only once the caller passes the new value back.
 */
import { StyleSheet, View } from 'react-native';
import { colors, line, stage } from '@/ui/tokens/colors';
import { DISABLED_OPACITY, radius } from '@/ui/tokens/metrics';
import { PressTarget } from './PressTarget';

type SwitchProps = { value: boolean; onChange: (value: boolean) => void; label: string; disabled?: boolean };

export function Switch({ value, onChange, label, disabled = false }: SwitchProps) {
  // While disabled, the track and the knob are blended as one picture before they fade; otherwise
  // the track would show through the knob.
  return (
    <PressTarget
      role="switch"
      aria-label={label}
      aria-checked={value}
      disabled={disabled}
      needsOffscreenAlphaCompositing={disabled}
      hitSlop={8}
      onPress={() => onChange(!value)}
      style={[styles.track, value && styles.trackOn, disabled && styles.disabled]}
    >
      <View style={[styles.knob, value && styles.knobOn]} />
    </PressTarget>
  );
}

/**
 * The knob travels 46 - 22 - 3 - 3 = 18, which leaves the same space of 3 on either side. A new
 * track or knob width needs a new `translateX`.
 */
const styles = StyleSheet.create({
  track: {
    width: 46,
    height: 28,
    alignSelf: 'center',
    borderRadius: radius.pill,
    backgroundColor: line.interactive,
  },
  trackOn: { backgroundColor: colors.accent },
  disabled: { opacity: DISABLED_OPACITY },
  knob: {
    position: 'absolute',
    top: 3,
    left: 3,
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: stage.white,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.3)',
    pointerEvents: 'none',
  },
  knobOn: { transform: [{ translateX: 18 }] },
});
