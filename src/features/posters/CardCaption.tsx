/*
 * Stacks a one-line title, a meta text and an italic tagline, sized for compact or wider screens.
 */
import { StyleSheet, View } from 'react-native';
import { cardText, colors, Text, useScreenLayout } from '@/ui';

/**
 * An empty meta or a missing tagline renders no element at all, so it leaves neither a blank line
 * nor a gap. The meta text is cut after `metaLines` lines, the tagline after two.
 */
type CardCaptionProps = { title: string; meta: string; metaLines?: number; tagline?: string };

/** The lines under a card's artwork. */
export function CardCaption({ title, meta, metaLines = 1, tagline }: CardCaptionProps) {
  const { compact } = useScreenLayout();
  const small = cardText('meta', compact);
  return (
    <View style={styles.caption}>
      <Text numberOfLines={1} style={[cardText('title', compact), styles.title]}>
        {title}
      </Text>
      {meta ? (
        <Text numberOfLines={metaLines} style={[small, styles.meta]}>
          {meta}
        </Text>
      ) : null}
      {tagline ? (
        <Text numberOfLines={2} style={[small, styles.meta, styles.tagline]}>
          {tagline}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { gap: 2, marginTop: 8 },
  title: { color: colors.fg },
  meta: { color: colors.muted },
  tagline: { fontStyle: 'italic' },
});
