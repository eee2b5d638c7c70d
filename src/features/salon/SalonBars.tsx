/*
 * Draws what lies over a salon scene: the time, the date and the leave button at the top, the
 * scene dots and a short-lived hint at the bottom. The time, the sizes and the scenes come in as
 * props, and the only state here is whether the hint is still due. Both blocks are placed
 * absolutely and add the safe insets themselves.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemTimers } from '@/core/base';
import { hhmm, PressTarget, radius, space, stage, Text, tabular, useSafeInsets } from '@/ui';
import { dateLine } from './salon-lines';
import type { SalonSizes } from './salon-sizes';
import { textLooks } from './scenes/scene-text';
import type { Scene } from './useSalonScenes';

/**
 * Also the label of the full-screen press target in `SalonScreen` when there is no scene.
 */
export const LEAVE_LABEL = 'Quitter le mode salon';

const HINT_MS = 7000;
const DOT_SIZE = 6;

export function TopRow({ now, sizes, onLeave }: { now: number; sizes: SalonSizes; onLeave(): void }) {
  const { top, left, right } = useSafeInsets();
  return (
    <View style={[styles.top, { top: top + 14, left: left + sizes.pad, right: right + sizes.pad }]}>
      <View style={styles.time}>
        <Text style={[textLooks.strong, textLooks.shadow, tabular, { fontSize: sizes.clock }]}>
          {hhmm(now)}
        </Text>
        <Text style={[textLooks.soft, textLooks.shadow, { fontSize: sizes.kicker }]}>{dateLine(now)}</Text>
      </View>
      <PressTarget
        role="button"
        aria-label={LEAVE_LABEL}
        hitSlop={space.s2}
        onPress={onLeave}
        style={({ pressed }) => [styles.leave, pressed && styles.pressed]}
      >
        <Text style={styles.leaveLabel}>Quitter</Text>
      </PressTarget>
    </View>
  );
}

type DotsProps = { scenes: readonly Scene[]; current: Scene | null };

export function BottomBlock({ scenes, current, sizes }: DotsProps & { sizes: SalonSizes }) {
  // The inset counts as at least 12: without one the block sits 18 above the edge, with an inset
  // of 34 it sits 40 above.
  const { bottom } = useSafeInsets();
  const [isHintDue, setHintDue] = useState(true);
  // The effect hands back what `after` returns, so leaving the salon early cancels the timer. It
  // runs once per mount: a change of scene does not bring the hint back.
  useEffect(() => systemTimers.after(HINT_MS, () => setHintDue(false)), []);

  return (
    <View style={[styles.bottom, { bottom: Math.max(bottom, 12) + 6 }]}>
      <Dots scenes={scenes} current={current} />
      {isHintDue && current && (
        <Text style={[textLooks.soft, textLooks.shadow, { fontSize: sizes.kicker - 2 }]}>
          Touchez pour regarder · Appui long pour quitter
        </Text>
      )}
    </View>
  );
}

function Dots({ scenes, current }: DotsProps) {
  // With a single scene there is no position to show, so the row is left out.
  if (scenes.length < 2) return null;
  return (
    <View aria-hidden style={styles.dots}>
      {scenes.map(({ id }) => (
        <View key={id} style={[styles.dot, id === current?.id && styles.currentDot]} />
      ))}
    </View>
  );
}

/**
 * Both blocks lie over the full-screen press target. `box-none` on the top row and `none` on the
 * time and the bottom block let touches through to it, so only the leave button takes its own. The
 * current dot is 3 × 6 = 18 wide and keeps the corner radius of 3, which makes it a pill.
 */
const styles = StyleSheet.create({
  top: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  time: { pointerEvents: 'none' },
  leave: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: stage.buttonHover,
    backgroundColor: '#00000047',
  },
  pressed: { backgroundColor: '#0000008C' },
  leaveLabel: { fontSize: 14.5, fontWeight: '600', color: stage.white },
  bottom: {
    position: 'absolute',
    left: 0,
    right: 0,
    alignItems: 'center',
    gap: space.s2,
    pointerEvents: 'none',
  },
  dots: { flexDirection: 'row', gap: DOT_SIZE },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: DOT_SIZE / 2, backgroundColor: '#FFFFFF4D' },
  currentDot: { width: 3 * DOT_SIZE, backgroundColor: '#FFFFFFEB' },
});
