/*
 * Shows a verdict on the stream and the figures behind it, read again at a fixed interval while
 * the popover is mounted. Each reading replaces the state as a whole, and the verdict, its colour,
 * the rows and the remedy are derived from it during render, so they stay in step with each other.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemTimers } from '@/core/base';
import {
  type HealthVerdict,
  healthRows,
  type PlayerHealth,
  streamVerdict,
  VERDICT_TEXT,
} from '@/core/playback';
import { stageStyles } from '@/features/player/stage-look';
import { Button, semantic, stage, Text } from '@/ui';
import { PopoverFrame } from './PopoverFrame';

const HEALTH_REFRESH_MS = 1000;

/**
 * The Record type makes the compiler reject a new verdict that has no colour.
 */
const VERDICT_COLOR: Record<HealthVerdict, string> = {
  ok: semantic.ok,
  stutter: semantic.warn,
  unresponsive: semantic.live,
  device: semantic.warn,
};

type StreamHealthPopoverProps = {
  read(): PlayerHealth;
  /** Null when the codec is unknown. */
  hevc: boolean | null;
  /**
   * With null, the button is left out even when the stream is unresponsive.
   */
  onChangeSource: (() => void) | null;
};

export function StreamHealthPopover({ read, hevc, onChangeSource }: StreamHealthPopoverProps) {
  // The function itself is passed, so React calls it for the first render and the figures are
  // there before the first tick.
  const [health, setHealth] = useState(read);
  const readAgain = useEffectEvent(() => setHealth(read()));
  // The empty dependency list keeps one timer across renders, while readAgain still calls the
  // latest read. The function that every() returns becomes the effect's cleanup and stops the
  // ticks on unmount.
  useEffect(() => systemTimers.every(HEALTH_REFRESH_MS, () => readAgain()), []);

  const verdict = streamVerdict({ ...health, hevc });
  const remedy = verdict === 'unresponsive' && onChangeSource && (
    <Button label="Changer de source" variant="ghost" small onStage onPress={onChangeSource} />
  );

  return (
    <PopoverFrame role="group" label="Réparer ce flux" header="Réparer ce flux" footer={remedy}>
      <View accessible aria-label={VERDICT_TEXT[verdict]} aria-live="polite" style={styles.verdict}>
        <View style={[styles.dot, { backgroundColor: VERDICT_COLOR[verdict] }]} />
        <Text style={styles.sentence}>{VERDICT_TEXT[verdict]}</Text>
      </View>
      <View style={styles.figures}>
        {healthRows(health).map(({ label, value }) => (
          <View key={label} accessible style={styles.row}>
            <Text numberOfLines={1} style={[stageStyles.note, styles.label]}>
              {label}
            </Text>
            <Text style={stageStyles.figure}>{value}</Text>
          </View>
        ))}
      </View>
    </PopoverFrame>
  );
}

const styles = StyleSheet.create({
  verdict: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingTop: 4,
    paddingBottom: 12,
    paddingHorizontal: 12,
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  sentence: { flex: 1, fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: stage.fg },
  figures: { gap: 6, paddingHorizontal: 12, paddingBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { flex: 1, opacity: 0.7 },
});
