/*
 * Shows the current season's banner as a small tinted chip, or nothing when there is no season
 * moment or its theme has no banner. Its own fade starts when the chip first appears, which can be
 * later than the greeting around it.
 */
import { StyleSheet, View } from 'react-native';
import { useSeasonMoment } from '@/features/seasons';
import { duration, radius, space, Text, useScreenLayout } from '@/ui';
import { FadeIn } from './FadeIn';

export function SeasonChip() {
  const { pad } = useScreenLayout();
  const theme = useSeasonMoment()?.theme;
  if (!theme?.banner) return null;
  const { accent } = theme.palette;
  // Appends an alpha byte to the accent, 1F for about 12 % and 55 for about 33 %, so the accent
  // must be a six-digit hex colour.
  const tint = { backgroundColor: `${accent}1F`, borderColor: `${accent}55` };

  return (
    <FadeIn durationMs={duration.base}>
      <View style={[styles.line, { paddingHorizontal: pad }]}>
        <View accessible aria-label={theme.banner} style={[styles.chip, tint]}>
          <Text aria-hidden style={styles.emoji}>
            {theme.emoji[0]}
          </Text>
          <Text numberOfLines={1} style={[styles.banner, { color: accent }]}>
            {theme.banner}
          </Text>
        </View>
      </View>
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', marginBottom: 14 },
  chip: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s2,
    height: 32,
    paddingHorizontal: space.s3,
    borderRadius: radius.pill,
    borderWidth: 1,
  },
  emoji: { fontSize: 14 },
  banner: { flexShrink: 1, fontSize: 13, fontWeight: '600' },
});
