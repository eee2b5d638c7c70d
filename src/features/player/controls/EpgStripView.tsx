/*
 * Shows the channel's previous, current and next programmes side by side as equal cells. A compact
 * screen keeps the current one alone, as three titles would have too little room.
 */
import { StyleSheet, View } from 'react-native';
import type { Program } from '@/core/store';
import type { EpgStrip } from '@/core/time-axis';
import { stageStyles } from '@/features/player/stage-look';
import { hhmm, radius, stage, Text } from '@/ui';

export function EpgStripView({ strip, compact }: { strip: EpgStrip; compact: boolean }) {
  return (
    <View role="group" aria-label="Programmes de la chaîne" style={styles.strip}>
      {!compact && <Cell label="Avant" programme={strip.before} />}
      <Cell label="Maintenant" programme={strip.now} isNow />
      {!compact && <Cell label="Ensuite" programme={strip.next} />}
    </View>
  );
}

/**
 * A missing programme still gets its cell, with a dash for the title and a blank line for the
 * hours, so the strip keeps its height and its columns.
 */
function Cell({
  label,
  programme,
  isNow = false,
}: {
  label: string;
  programme: Program | null;
  isNow?: boolean;
}) {
  // The tint comes first, so the texts are painted over it. Being absolutely placed, it takes no
  // room in the column.
  return (
    <View style={styles.cell}>
      <View style={[styles.tint, isNow && styles.now]} />
      <Text style={stageStyles.kicker}>{label}</Text>
      <Text numberOfLines={1} style={styles.title}>
        {programme?.title ?? '—'}
      </Text>
      <Text style={[stageStyles.figure, styles.hours]}>
        {programme ? `${hhmm(programme.start)}–${hhmm(programme.end)}` : ' '}
      </Text>
    </View>
  );
}

/**
 * Two layers make up the background: a dark base on the cell, then the tint. The current programme
 * replaces the tint's colour and leaves the base alone.
 */
const styles = StyleSheet.create({
  strip: { flexDirection: 'row', gap: 8, marginVertical: 4 },
  cell: {
    flex: 1,
    gap: 2,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: radius.md,
    // The tint alone would leave the text unreadable over a bright picture.
    backgroundColor: '#000000A6',
  },
  tint: { ...StyleSheet.absoluteFill, borderRadius: radius.md, backgroundColor: stage.stripCell },
  now: { backgroundColor: stage.stripNow },
  title: { fontSize: 14, fontWeight: '600', color: stage.fg },
  hours: { opacity: 0.75 },
});
