/*
 * Shows one badge as a card: a medal, its title and level, a progress bar and, while it is locked,
 * a hint on how to win it. The level alone decides the look: above 0 the card, medal and level
 * name take the level's colour, and at 0 they stay neutral with a padlock. The group carries one
 * spoken label that holds what the texts show.
 */
import { StyleSheet, View } from 'react-native';
import { type BadgeStatus, levelName } from '@/core/rewards';
import { colors, gradient, Icon, Progress, shape, space, stage, Text, tabular } from '@/ui';
import { levelColor } from './level-color';

const MEDAL_SIZE = 68;
const LOCK_SIZE = 24;

export function BadgeCard({ badge }: { badge: BadgeStatus }) {
  const { title, hint, level, progress, progressText } = badge;
  const isUnlocked = level > 0;
  const color = levelColor(level);
  // The hint is spoken only while the badge is locked, just as it is drawn.
  const label = isUnlocked
    ? `${title}, niveau ${levelName(level)}. ${progressText}`
    : `${title}, verrouillé. ${hint} ${progressText}`;
  // The two digits after the colour are its opacity in hex: 26 is 38 of 255, about 15 %, fading to
  // 00. This works only on colours written as #RRGGBB, as those of levels 1 to 3 are.
  const shine = { borderColor: color, ...gradient(`linear-gradient(180deg, ${color}26 0%, ${color}00 70%)`) };

  return (
    <View accessible role="group" aria-label={label} style={[styles.card, isUnlocked && shine]}>
      <Medal emoji={badge.emoji} color={isUnlocked ? color : null} />
      <View style={styles.names}>
        <Text numberOfLines={2} style={[styles.title, !isUnlocked && styles.lockedTitle]}>
          {title}
        </Text>
        <Text style={[styles.level, { color }]}>
          {isUnlocked ? levelName(level).toUpperCase() : 'VERROUILLÉ'}
        </Text>
      </View>
      <Progress value={progress} height={5} fill={color} />
      <Text style={[styles.progress, tabular]}>{progressText}</Text>
      {!isUnlocked && <Text style={styles.hint}>{hint}</Text>}
    </View>
  );
}

/** Without a colour, the medal is still to be won. */
function Medal({ emoji, color }: { emoji: string; color: string | null }) {
  // Opacity is again appended in hex: 22 is about 13 % and 55 about 33 %. Without a colour this
  // stays null, which also dims the emoji and brings the padlock.
  const won = color && {
    borderColor: color,
    backgroundColor: `${color}22`,
    boxShadow: `0 0 26px ${color}55`,
  };
  return (
    <View aria-hidden style={[styles.medal, won || null]}>
      <Text allowFontScaling={false} style={[styles.emoji, !won && styles.lockedEmoji]}>
        {emoji}
      </Text>
      {!won && (
        <View style={styles.lock}>
          <Icon name="lock" size={12} color={colors.muted} />
        </View>
      )}
    </View>
  );
}

/**
 * Half the size as radius makes a circle: 68 gives 34. `as const` keeps 'center' a literal type,
 * which the style types require.
 */
const disc = (size: number) =>
  ({
    width: size,
    height: size,
    borderRadius: size / 2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  }) as const;

/**
 * The padlock hangs 5 outside the medal's corner, and its border has the card's own surface
 * colour, so it looks cut out of the medal.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    alignItems: 'center',
    gap: space.s2,
    paddingVertical: 18,
    paddingHorizontal: 14,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.surface,
  },
  medal: { ...disc(MEDAL_SIZE), borderColor: stage.border, backgroundColor: colors.raised },
  emoji: { fontSize: 32, color: colors.fg },
  lockedEmoji: { opacity: 0.28 },
  lock: {
    ...disc(LOCK_SIZE),
    position: 'absolute',
    right: -5,
    bottom: -5,
    borderColor: colors.surface,
    backgroundColor: colors.border,
  },
  names: { alignItems: 'center', gap: space.s1, marginVertical: space.s1 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '700', textAlign: 'center', color: colors.fg },
  lockedTitle: { color: colors.muted },
  level: { fontSize: 11, fontWeight: '700', letterSpacing: 1.2 },
  progress: { fontSize: 12.5, lineHeight: 17, fontWeight: '500', textAlign: 'center', color: colors.fg },
  hint: { fontSize: 12, lineHeight: 17, textAlign: 'center', color: colors.muted },
});
