/*
 * Draws one tech story as a pressable card, with a wide picture above the title, summary and meta
 * line. The meta text is built once and used twice, on screen and in the label of the whole card.
 * A story that is out today also gets a badge over the picture.
 */
import { StyleSheet, View } from 'react-native';
import { isOutToday, type TechStory } from '@/core/cloud';
import { Card, cardStyles, OPENS_ARTICLE } from '@/features/news/list/Card';
import { colors, FallbackPicture, radius, space, T, Text } from '@/ui';
import { OUT_TODAY, techMeta } from './verticals-copy';

type TechCardProps = { story: TechStory; now: number; onOpen(story: TechStory): void; compact?: boolean };

/**
 * The compact form cuts the title at two lines instead of three and leaves out the summary, even
 * when the story has one.
 */
export function TechCard({ story, now, onOpen, compact = false }: TechCardProps) {
  // The first source names the story in the picture's fallback content, and "Tech" stands in when
  // the list is empty.
  const { title, summary, image, sources } = story;
  const meta = techMeta(story, now);
  return (
    <Card label={`${title}, ${meta}`} hint={OPENS_ARTICLE} onPress={() => onOpen(story)}>
      <View style={styles.frame}>
        <FallbackPicture uri={image}>
          <T variant="sectionTitle" muted numberOfLines={1}>
            {sources[0]?.name ?? 'Tech'}
          </T>
        </FallbackPicture>
        {isOutToday(story, now) && <Text style={styles.badge}>{OUT_TODAY}</Text>}
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={compact ? 2 : 3} style={cardStyles.title}>
          {title}
        </Text>
        {summary && !compact ? (
          <Text numberOfLines={2} style={cardStyles.summary}>
            {summary}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={[cardStyles.meta, styles.meta]}>
          {meta}
        </Text>
      </View>
    </Card>
  );
}

/**
 * The frame's height follows from its width through the 16:9 ratio, so it does not depend on the
 * image's own size. The badge is positioned absolutely and takes no room in it.
 */
const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    aspectRatio: 16 / 9,
    backgroundColor: colors.raised,
  },
  badge: {
    position: 'absolute',
    top: 10,
    left: 10,
    paddingVertical: space.s1,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
    fontSize: 11.5,
    fontWeight: '700',
    color: colors.onAccent,
    backgroundColor: colors.accent,
  },
  texts: { flexGrow: 1, gap: 6, padding: 14 },
  meta: { marginTop: 'auto' },
});
