/*
 * Lays out the moods as tappable tiles and hands the whole Mood picked to the caller, which keeps
 * the choice.
 */
import { StyleSheet, View } from 'react-native';
import { MOODS, type Mood } from '@/core/cloud';
import { colors, haptic, PressableScale, shape, space, stage, T } from '@/ui';

type OnPick = { onPick: (mood: Mood) => void };

export function MoodGrid({ onPick }: OnPick) {
  return (
    <View style={styles.grid}>
      {MOODS.map((mood) => (
        <Pastille key={mood.id} mood={mood} onPick={onPick} />
      ))}
    </View>
  );
}

/**
 * The label joins the mood's name and hint in full, although the visible texts are cut at one and
 * two lines. The emoji is hidden from screen readers as it adds nothing to that label.
 */
function Pastille({ mood, onPick }: OnPick & { mood: Mood }) {
  return (
    <PressableScale
      role="button"
      aria-label={`${mood.label}. ${mood.hint}`}
      lift={false}
      frame={styles.cell}
      style={styles.tile}
      onPress={() => {
        haptic('select');
        onPick(mood);
      }}
    >
      <T aria-hidden style={styles.emoji}>
        {mood.emoji}
      </T>
      <T variant="ui" numberOfLines={1}>
        {mood.label}
      </T>
      <T variant="smallMeta" muted numberOfLines={2}>
        {mood.hint}
      </T>
    </PressableScale>
  );
}

/**
 * Two cells at 45% fit in a row with the gap of 10 and grow to fill it; a third would make 135%,
 * so it wraps. A lone last tile grows to the full width.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  cell: { flexGrow: 1, flexBasis: '45%' },
  tile: {
    flexGrow: 1,
    gap: 2,
    minHeight: 104,
    padding: space.s3,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.fgSoft,
  },
  emoji: { marginBottom: 2, fontSize: 28, lineHeight: 36 },
});
