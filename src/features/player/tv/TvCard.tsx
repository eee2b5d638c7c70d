import { StyleSheet, View } from 'react-native';
import type { PlayItem } from '@/core/base';
import { shownTitle } from '@/core/playback';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { type TvRoute, tvCardCopy } from '@/platform';
import { Button, Icon, Picture, shape, stage, Text } from '@/ui';

type TvCardProps = { route: TvRoute; item: PlayItem | null; compact: boolean; onResumeHere(): void };

/** Shown in place of the video while it plays on a television. */
export function TvCard({ route, item, compact, onResumeHere }: TvCardProps) {
  const isShort = useIsShortStage();
  const copy = tvCardCopy(route);
  if (!copy) return null;

  if (compact) {
    return (
      <View accessible aria-label={copy.heading} style={[styles.cover, stageStyles.untouchable]}>
        <Icon name="tv" size={18} color={stage.fg} />
        <Text numberOfLines={1} style={styles.mark}>
          Sur la télé
        </Text>
      </View>
    );
  }

  return (
    <View style={[styles.cover, styles.aboveControls, stageStyles.passThrough]}>
      <View accessibilityRole="summary" style={[styles.column, stageStyles.untouchable]}>
        {!isShort && (
          <View style={[styles.artwork, !item?.artworkUrl && styles.noArtwork]}>
            {item?.artworkUrl ? (
              <Picture uri={item.artworkUrl} />
            ) : (
              <Icon name="tv" size={40} color={stage.fg} />
            )}
          </View>
        )}
        <Text style={stageStyles.kicker}>Sur la télé</Text>
        <Text numberOfLines={2} style={[stageStyles.heading, styles.heading]}>
          {copy.heading}
        </Text>
        {item && (
          <Text numberOfLines={1} style={styles.title}>
            {shownTitle(item.title)}
          </Text>
        )}
        <Text style={[stageStyles.note, styles.hint]}>{copy.hint}</Text>
      </View>
      {route.kind === 'cast' && (
        <Button label="Reprendre ici" variant="ghost" small onStage onPress={onResumeHere} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    backgroundColor: stage.bg,
  },
  aboveControls: { gap: 14, paddingHorizontal: 24, paddingBottom: 150 },
  mark: { fontSize: 10.5, fontWeight: '700', color: stage.fg },
  column: { alignItems: 'center', gap: 6, maxWidth: 420 },
  artwork: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 220,
    aspectRatio: 16 / 9,
    marginBottom: 12,
    overflow: 'hidden',
    borderRadius: shape.thumb,
  },
  noArtwork: { borderWidth: 1, borderColor: stage.border },
  heading: { fontSize: 24, textAlign: 'center' },
  title: { fontSize: 15, color: stage.fg },
  hint: { textAlign: 'center' },
});
