/*
 * Draws a card that opens the '/annee' route. `now` decides both the look and the year in the
 * title, and the two looks have the same fields, so the markup below has no branches. The parent
 * passes the time and the side margin.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { isWrappedSeason, wrappedYear } from '@/core/rewards';
import { displayBold, gradient, Icon, PressableScale, radius, shape, space, stage, Text } from '@/ui';

/**
 * Keeps the card from stretching across a wide window. On a narrower one it takes the width that
 * the margins leave.
 */
const MAX_WIDTH = 760;

/**
 * The louder look: a taller card than the other (128 against 92) and a larger title (21 against
 * 18). A field added here is needed in `ANY_TIME` too, as the component reads both without
 * checking.
 */
const IN_SEASON = {
  eyebrow: 'C’est prêt',
  line: 'Vos heures, vos chaînes, vos films, votre personnalité de spectateur.',
  card: { minHeight: 128, ...gradient('linear-gradient(120deg, #1F63E0 0%, #7B36D9 100%)') },
  titleSize: 21,
};

const ANY_TIME = {
  eyebrow: 'À tout moment',
  line: 'Revivez votre année en cours en quelques cartes.',
  card: { minHeight: 92, ...gradient('linear-gradient(120deg, #14233A 0%, #251B3D 100%)') },
  titleSize: 18,
};

/** Leads to the year in review, and stands out in December and January. */
export function WrappedEntry({ now, pad }: { now: number; pad: number }) {
  // The look and the year come from the same `now`, so they can't disagree when the year turns
  // between two renders.
  const look = isWrappedSeason(now) ? IN_SEASON : ANY_TIME;
  const title = `Votre année Ivro ${wrappedYear(now)}`;

  return (
    <PressableScale
      role="button"
      aria-label={title}
      rounded={shape.card}
      frame={{ maxWidth: MAX_WIDTH, marginHorizontal: pad }}
      style={[styles.card, look.card]}
      onPress={() => router.navigate('/annee')}
    >
      <View style={styles.texts}>
        <Text style={styles.eyebrow}>{look.eyebrow}</Text>
        <Text style={[styles.title, { fontSize: look.titleSize }]}>{title}</Text>
        <Text style={styles.line}>{look.line}</Text>
      </View>
      <View style={styles.disc}>
        <Icon name="play" size={18} color={stage.ink} />
      </View>
    </PressableScale>
  );
}

/**
 * `texts` takes all the width left beside the disc, which keeps the disc at the right edge and
 * makes long lines wrap instead of pushing it out.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    padding: space.s4,
    overflow: 'hidden',
    borderRadius: shape.card,
  },
  texts: { flex: 1, gap: space.s1 },
  eyebrow: {
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 1,
    textTransform: 'uppercase',
    color: stage.white,
    opacity: 0.85,
  },
  title: { ...displayBold, letterSpacing: -0.3, color: stage.white },
  line: { fontSize: 13, lineHeight: 18, color: stage.white, opacity: 0.85 },
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 42,
    height: 42,
    borderRadius: radius.pill,
    backgroundColor: stage.control,
  },
});
