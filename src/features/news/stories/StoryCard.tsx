/*
 * Shows one news story as a pressable card in three layouts: a lead with its text over a full
 * picture, a compact card with a banner above the text, and a regular one with a thumbnail beside
 * it. The flags are reduced to one `variant`, which picks the line limits and decides which
 * picture is drawn. In the first two layouts the picture sits on a tint taken from the story's
 * first source. The caller supplies the time and receives the story on a press.
 */
import { StyleSheet, View } from 'react-native';
import type { NewsStory } from '@/core/cloud';
import { Card, cardStyles, OPENS_ARTICLE } from '@/features/news/list/Card';
import {
  colors,
  displayBold,
  FallbackPicture,
  gradient,
  heroPalette,
  radius,
  relativeTime,
  rgba,
  semantic,
  space,
  stage,
  Text,
  tailRoom,
} from '@/ui';
import { LiveChip } from './LiveChip';
import { LIVE_CHIP, sourcesLabel } from './news-copy';

type StoryCardProps = {
  story: NewsStory;
  now: number;
  onOpen(story: NewsStory): void;
  compact?: boolean;
  lead?: boolean;
};

/**
 * Limits in lines. The 0 means that a compact card has no summary: as `numberOfLines`, 0 would
 * lift the limit instead, so the summary is drawn only when its limit is above 0.
 */
const LINES = {
  lead: { title: 5, summary: 4 },
  compact: { title: 4, summary: 0 },
  regular: { title: 3, summary: 2 },
};

/**
 * Darkens towards the bottom, where the lead's text sits, so that light text stays legible over a
 * bright picture.
 */
const LEAD_SCRIM = gradient(
  'linear-gradient(to bottom, rgba(5, 8, 12, 0.1) 0%, rgba(5, 8, 12, 0.66) 45%, rgba(5, 8, 12, 0.94) 100%)',
);

export function StoryCard({ story, now, onOpen, compact = false, lead = false }: StoryCardProps) {
  const { title, summary, breaking, translated, image = null } = story;
  // `lead` wins when both flags are set.
  const variant = lead ? 'lead' : compact ? 'compact' : 'regular';
  // In a compact card the translation note takes one of the title's 4 lines, so a translated title
  // gets 3; the other layouts keep their limit.
  const lines = LINES[variant];
  const sources = sourcesLabel(story.sources);
  const time = relativeTime(story.updatedAt, now);
  // False outside the lead, and a style array ignores false.
  const onPicture = lead && styles.onPicture;

  const head = (
    <View style={[styles.head, variant === 'compact' && styles.compactHead]}>
      {breaking && <LiveChip label={LIVE_CHIP} />}
      <Text numberOfLines={1} style={[styles.sources, onPicture]}>
        {sources}
      </Text>
      <Text style={[cardStyles.meta, onPicture]}>{time}</Text>
    </View>
  );

  // The card is spoken as one phrase: the live mark, title, sources and time. `filter(Boolean)`
  // removes the `false` left by a story that isn't breaking.
  return (
    <Card
      label={[breaking && 'En direct', title, sources, time].filter(Boolean).join(', ')}
      hint={OPENS_ARTICLE}
      onPress={() => onOpen(story)}
      style={[lead && styles.lead, variant === 'compact' && styles.compact, breaking && styles.breaking]}
    >
      {variant !== 'regular' && (
        <View style={[lead ? StyleSheet.absoluteFill : styles.banner, tintOf(story)]}>
          <FallbackPicture
            uri={image}
            cover={lead && <View style={[StyleSheet.absoluteFill, LEAD_SCRIM]} />}
          />
        </View>
      )}
      <View style={[styles.body, variant === 'compact' && styles.compactBody]}>
        {head}
        <View style={styles.content}>
          <View style={styles.texts}>
            <Text
              numberOfLines={variant === 'compact' && translated ? lines.title - 1 : lines.title}
              style={[
                cardStyles.title,
                lead && styles.leadTitle,
                variant === 'compact' && styles.compactTitle,
              ]}
            >
              {title}
            </Text>
            {summary && lines.summary > 0 ? (
              <Text numberOfLines={lines.summary} style={[cardStyles.summary, onPicture]}>
                {summary}
              </Text>
            ) : null}
            {translated && (
              <Text style={[cardStyles.meta, styles.translated, onPicture]}>
                Traduit en français par Ivro
              </Text>
            )}
          </View>
          {variant === 'regular' && <FallbackPicture uri={image} style={styles.thumbnail} />}
        </View>
      </View>
    </Card>
  );
}

/** Each newsroom keeps one colour. */
function tintOf({ sources, title }: NewsStory) {
  // The first source decides: a story from A and B takes the colour of A. Without sources, the
  // title is used instead.
  const { base } = heroPalette(sources[0]?.name ?? title);
  return gradient(`linear-gradient(160deg, ${rgba(base, 1)} 0%, ${colors.bg} 100%)`);
}

/**
 * The lead's picture is positioned absolutely and takes no room, so `minHeight` and `paddingTop`
 * give that card its size: at least 96 of picture stays clear above the text, which is pushed to
 * the bottom.
 */
const styles = StyleSheet.create({
  lead: { justifyContent: 'flex-end', minHeight: 260, paddingTop: 96 },
  compact: { minHeight: 228 },
  breaking: { borderColor: semantic.live },
  banner: { height: 92 },
  body: { gap: space.s2, padding: 14 },
  compactBody: { gap: 6, paddingVertical: 10 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  // As high as the live chip, so that the titles of a row line up.
  compactHead: { minHeight: 22 },
  sources: {
    flex: 1,
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: colors.muted,
  },
  content: { flexDirection: 'row', gap: space.s3 },
  texts: { flex: 1, gap: 6 },
  leadTitle: {
    ...tailRoom,
    ...displayBold,
    fontSize: 24,
    lineHeight: 29,
    letterSpacing: -0.3,
    color: stage.white,
  },
  compactTitle: { fontSize: 15, lineHeight: 20 },
  onPicture: { color: '#F3F5F8D9' },
  translated: { fontStyle: 'italic' },
  thumbnail: {
    position: 'relative',
    width: 96,
    height: 96,
    borderRadius: radius.md,
    backgroundColor: colors.raised,
  },
});
