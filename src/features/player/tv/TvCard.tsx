/*
 * Covers the stage with a notice while the video plays elsewhere. The route chooses the copy, and
 * a route without copy renders nothing. The compact form is a small icon with a short line; the
 * full form stacks artwork, heading, item title and hint, and gives up artwork and text size as
 * the stage gets shorter. Only a cast route adds the button that calls onResumeHere.
 */
import { StyleSheet, View } from 'react-native';
import type { PlayItem } from '@/core/base';
import { shownTitle } from '@/core/playback';
import { StageCentre, useCentreRoom } from '@/features/player/stage/StageCentre';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { type TvRoute, tvCardCopy } from '@/platform';
import { Button, Icon, Picture, shape, stage, Text } from '@/ui';

/**
 * The artwork needs about 136 of this room: 220 wide at 16:9 is 124 high, and 12 of margin
 * follows.
 */
const ARTWORK_FROM_ROOM = 350;

type TvCardProps = {
  route: TvRoute;
  /**
   * With null the title line is left out and the artwork frame shows the television icon.
   */
  item: PlayItem | null;
  compact: boolean;
  footHeight: number;
  onResumeHere(): void;
};

/** Shown in place of the video while it plays on a television. */
export function TvCard({ route, item, compact, footHeight, onResumeHere }: TvCardProps) {
  const isShort = useIsShortStage();
  const room = useCentreRoom(footHeight);
  const copy = tvCardCopy(route);
  // This return has to stay below the hooks, which React needs in the same order at each render.
  if (!copy) return null;

  // The thumbnail is one element to a screen reader, which hears the full heading in place of the
  // short visible line.
  if (compact) {
    return (
      <View accessible aria-label={copy.heading} style={[styles.cover, styles.thumbnail]}>
        <Icon name="tv" size={18} color={stage.fg} />
        <Text numberOfLines={1} style={styles.mark}>
          Sur la télé
        </Text>
      </View>
    );
  }

  return (
    <StageCentre footHeight={footHeight} style={styles.cover}>
      <View accessibilityRole="summary" style={[styles.column, !isShort && styles.wideColumn]}>
        {room >= ARTWORK_FROM_ROOM && (
          <View style={[styles.artwork, !item?.artworkUrl && styles.noArtwork]}>
            {item?.artworkUrl ? (
              <Picture uri={item.artworkUrl} />
            ) : (
              <Icon name="tv" size={40} color={stage.fg} />
            )}
          </View>
        )}
        <Text style={stageStyles.kicker}>Sur la télé</Text>
        <Text
          numberOfLines={isShort ? 1 : 2}
          style={[stageStyles.heading, styles.line, { fontSize: isShort ? 19 : 24 }]}
        >
          {copy.heading}
        </Text>
        {item && (
          <Text numberOfLines={1} style={[styles.title, styles.line]}>
            {shownTitle(item.title)}
          </Text>
        )}
        <Text style={[stageStyles.note, styles.line]}>{copy.hint}</Text>
      </View>
      {route.kind === 'cast' && (
        <Button label="Reprendre ici" variant="ghost" small onStage onPress={onResumeHere} />
      )}
    </StageCentre>
  );
}

/**
 * The thumbnail and the text column ignore touches, so these reach what lies around or beneath
 * them. The resume button sits outside the column and stays pressable.
 */
const styles = StyleSheet.create({
  cover: { backgroundColor: stage.bg },
  thumbnail: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    pointerEvents: 'none',
  },
  mark: { fontSize: 10.5, fontWeight: '700', color: stage.fg },
  column: { flexShrink: 1, alignItems: 'center', gap: 6, maxWidth: 420, pointerEvents: 'none' },
  wideColumn: { width: '100%' },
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
  title: { fontSize: 15, color: stage.fg },
  line: { alignSelf: 'stretch', textAlign: 'center' },
});
