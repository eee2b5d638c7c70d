/*
 * Shows one social post as a pressable card: its author, at most five lines of text, and the line
 * that `postMeta` makes from the post and `now`. The spoken label holds the whole text, even where
 * the screen cuts it. A press hands the post back to the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { SocialPost } from '@/core/cloud';
import { Card, cardStyles } from '@/features/news/list/Card';
import { colors, space, T, Text } from '@/ui';
import { postMeta } from './news-copy';

type PostCardProps = { post: SocialPost; now: number; onOpen(post: SocialPost): void };

export function PostCard({ post, now, onOpen }: PostCardProps) {
  // `name` appears for Bluesky posts only, and not when it equals the handle, which would print
  // the same words twice.
  const { network, handle, name, text } = post;
  return (
    <Card
      label={`${handle} : ${text}`}
      hint="Ouvre la publication dans Ivro"
      onPress={() => onOpen(post)}
      style={styles.card}
    >
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.handle}>
          {handle}
        </Text>
        {network === 'bluesky' && name !== handle && (
          <T variant="meta" muted numberOfLines={1} style={styles.name}>
            {name}
          </T>
        )}
      </View>
      <T numberOfLines={5} style={cardStyles.grown}>
        {text}
      </T>
      <Text style={cardStyles.meta}>{postMeta(post, now)}</Text>
    </Card>
  );
}

/**
 * The handle may shrink, and the name takes the width that remains.
 */
const styles = StyleSheet.create({
  card: { gap: space.s2, padding: 14 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: space.s2 },
  handle: { flexShrink: 1, fontSize: 13.5, fontWeight: '600', color: colors.accent },
  name: { flex: 1 },
});
