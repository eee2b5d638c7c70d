/*
 * Draws a sample as a poster or as a channel card for the boards. Both are memoised on their
 * props, so callers should pass the same sample object from render to render and never mutate it.
 * A layout change still reaches them, because memo does not hold back a hook inside the component.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  ChannelLogo,
  cardText,
  colors,
  Picture,
  PressableScale,
  Progress,
  radius,
  rhythm,
  semantic,
  Text,
  useScreenLayout,
} from '@/ui';
import { picture, type Sample } from './samples';

/**
 * The cover is 1.5 times as high as wide: a width of 156 gives 234. That is the ratio of the 300
 * by 450 picture, whose size stays fixed so that all widths share one cached picture per title.
 * The id joins the label because titles repeat.
 */
export const PosterCard = memo(function PosterCard({ sample, width }: { sample: Sample; width: number }) {
  const { compact } = useScreenLayout();
  return (
    <View style={styles.poster}>
      <PressableScale
        role="button"
        aria-label={`${sample.title} ${sample.id}`}
        style={[styles.cover, { height: Math.round(width * 1.5) }]}
      >
        <Picture uri={picture(sample.title, 300, 450)} />
      </PressableScale>
      <Text numberOfLines={1} style={[cardText('title', compact), styles.ink]}>
        {sample.title}
      </Text>
    </View>
  );
});

/**
 * Sets no width of its own; the rail that holds it decides.
 */
export const ChannelCard = memo(function ChannelCard({ sample }: { sample: Sample }) {
  const { compact } = useScreenLayout();
  return (
    <PressableScale role="button" aria-label={`${sample.channel} ${sample.id}`} style={styles.channel}>
      <View style={styles.channelHead}>
        <ChannelLogo name={sample.channel} logoUrl={null} width={52} height={40} base={15} />
        <View style={styles.names}>
          <Text style={[cardText('eyebrow', compact), styles.ink]}>{sample.channel}</Text>
          <Text style={[cardText('time', compact), styles.muted]}>20:45 – 22:30</Text>
        </View>
        <View style={styles.onAir} />
      </View>
      <Text numberOfLines={1} style={[cardText('title', compact), styles.ink]}>
        {sample.title}
      </Text>
      <Progress value={sample.progress} />
    </PressableScale>
  );
});

/**
 * A radius of 4 on a 7 pixel square makes the onAir dot round, and the shadow, with no blur and a
 * 3 pixel spread, rings it. The names column takes the free width and so pushes the dot to the far
 * edge.
 */
const styles = StyleSheet.create({
  poster: { gap: rhythm.cardGap },
  cover: { overflow: 'hidden', borderRadius: radius.lg, backgroundColor: colors.raised },
  channel: {
    gap: 10,
    padding: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  channelHead: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  onAir: {
    width: 7,
    height: 7,
    borderRadius: 4,
    backgroundColor: semantic.live,
    boxShadow: `0 0 0 3px ${colors.liveHalo}`,
  },
  names: { flex: 1, gap: 2 },
  ink: { color: colors.fg },
  muted: { color: colors.muted },
});
