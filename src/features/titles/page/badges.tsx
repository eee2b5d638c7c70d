/*
 * Draws the small marks of a title's page: the rating pill and the outlined label. Whether there
 * is a rating to show, and how it reads, is decided by `ratingCopy`; a null from it means no pill
 * at all.
 */
import { StyleSheet, View } from 'react-native';
import { colors, line, radius, T, Text, tabular } from '@/ui';
import { ratingCopy } from './facts';

export function RatingBadge({ rating }: { rating: number | null }) {
  const copy = ratingCopy(rating);
  if (!copy) return null;
  // The pill counts as one image with one spoken sentence, so a screen reader does not read the
  // star, the figure and the label as separate pieces.
  return (
    <View accessible role="img" aria-label={copy.spoken} style={styles.rating}>
      <Text style={[styles.figure, tabular]}>{copy.badge}</Text>
      <T variant="smallMeta" muted>
        {copy.label}
      </T>
    </View>
  );
}

/** The small outlined mark of an audio version or a picture quality. */
export function QBadge({ label }: { label: string }) {
  return (
    <View style={styles.mark}>
      <Text style={styles.markLabel}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  rating: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 28,
    paddingHorizontal: 11,
    borderRadius: radius.pill,
    backgroundColor: colors.fgSoft,
  },
  figure: { fontSize: 13.5, fontWeight: '700', color: colors.fg },
  mark: {
    justifyContent: 'center',
    height: 22,
    paddingHorizontal: 7,
    borderRadius: radius.xs,
    borderWidth: 1,
    borderColor: line.interactive,
  },
  markLabel: { fontSize: 11, fontWeight: '700', color: colors.fg },
});
