/*
 * Draws the card of a programme picked for the evening: its start time, title, a line of details
 * and, if there is one, its description. The colour comes from the channel's name, through the
 * same palette as the channel cards.
 */
import { StyleSheet } from 'react-native';
import type { ProgramPick } from '@/core/library';
import {
  cardText,
  colors,
  gradient,
  heroPalette,
  hhmm,
  isActive,
  PressableScale,
  rgba,
  rhythm,
  shape,
  stage,
  Text,
  useScreenLayout,
} from '@/ui';
import { tonightMeta } from './channel-copy';

/**
 * Both callbacks are called without the press event.
 */
type TonightCardProps = { pick: ProgramPick; onPress: () => void; onLongPress: () => void };

export function TonightCard({ pick, onPress, onLongPress }: TonightCardProps) {
  const { compact } = useScreenLayout();
  const { title, description, start } = pick.program;
  // Used for both the visible line and the spoken label, so the two agree. The description isn't
  // part of the label.
  const meta = tonightMeta(pick);
  const { base } = heroPalette(pick.channel.name);
  // Fades from half strength to almost nothing at 70% of the way, then stays there, so the far
  // corner shows mostly the surface behind it.
  const wash = gradient(`linear-gradient(135deg, ${rgba(base, 0.5)}, ${rgba(base, 0.06)} 70%)`);

  return (
    <PressableScale
      role="button"
      aria-label={`${hhmm(start)}, ${title}, ${meta}`}
      onPress={() => onPress()}
      onLongPress={() => onLongPress()}
      frame={styles.frame}
      style={(state) => [styles.card, wash, isActive(state) && styles.active]}
    >
      <Text style={[cardText('figure', compact), styles.strong]}>{hhmm(start)}</Text>
      <Text numberOfLines={2} style={[cardText('title', compact), styles.strong]}>
        {title}
      </Text>
      <Text numberOfLines={1} style={[cardText('meta', compact), styles.quiet]}>
        {meta}
      </Text>
      {description ? (
        <Text numberOfLines={compact ? 2 : 3} style={[cardText('body', compact), styles.description]}>
          {description}
        </Text>
      ) : null}
    </PressableScale>
  );
}

/**
 * The frame and the card both grow, so a card without a description can still fill the height of
 * its slot. `active` comes last in the style list, so its background replaces the card's.
 */
const styles = StyleSheet.create({
  frame: { flexGrow: 1 },
  card: {
    flexGrow: 1,
    gap: rhythm.tight,
    padding: 14,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.surface,
  },
  active: { backgroundColor: colors.cardHover },
  strong: { color: colors.fg },
  quiet: { color: colors.muted },
  description: { marginTop: rhythm.tight, color: colors.muted },
});
