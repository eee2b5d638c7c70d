/*
 * Draws a poster with its caption, and on wide posters a round play button as a shortcut. Pressing
 * the card opens the title, while the button plays a film directly. An item whose badge is null is
 * also reported as visible once the card has mounted. Size helpers supply the poster's height and
 * side slack, from which the button is placed.
 */
import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Poster } from '@/core/vod';
import { useIsDownloaded } from '@/features/downloads';
import { useApp } from '@/state';
import { Icon, isActive, PressableScale, PressTarget, radius, shape, stage } from '@/ui';
import { CardCaption } from './CardCaption';
import { openVod } from './open-vod';
import { PosterFace } from './PosterFace';
import { isWidePoster, posterHeight, posterSlack } from './poster-sizes';

/**
 * The touch area grows by 6 on each side, to 46 across, and stays inside the poster because the
 * inset is 8.
 */
const DISC = { size: 34, inset: 8, reach: 6 };

type PosterCardProps = { item: Poster; width: number; meta?: string; tagline?: string };

// Lists create their cells in a callback, where the React compiler memoises nothing.
export const PosterCard = memo(function PosterCard({ item, width, meta, tagline }: PosterCardProps) {
  const { kind, id, title, badge } = item;
  const { reportVisible } = useApp();
  // The hook must run for each kind, so anything but a film asks with null.
  const downloaded = useIsDownloaded(kind === 'movie' ? id : null);
  // Only a missing meta falls back to the item's own; an empty string is kept and hides the line.
  const metaLine = meta ?? item.meta;

  const lacksBadge = badge === null;
  // The effect depends on plain values, so a new item object with the same kind, id and badge
  // state is not reported again.
  useEffect(() => {
    if (lacksBadge) reportVisible({ kind, id });
  }, [lacksBadge, kind, id, reportVisible]);

  // The play button is a sibling of the card, not its child, so that one button does not sit
  // inside another. On a poster 300 high its top is 300 - 34 - 8 = 258, which leaves 8 below it.
  return (
    <View style={{ width }}>
      <PressableScale
        role="button"
        aria-label={[title, metaLine, downloaded && 'téléchargé'].filter(Boolean).join(', ')}
        rounded={shape.thumb}
        lift={false}
        onPress={() => openVod(item)}
      >
        <PosterFace
          title={title}
          posterUrl={item.posterUrl}
          backdropUrl={item.backdropUrl}
          width={width}
          badge={badge}
          genre={item.genres[0]}
          downloaded={downloaded}
        />
        <CardCaption title={title} meta={metaLine} tagline={tagline} />
      </PressableScale>
      {isWidePoster(width) && (
        <PlayDisc
          item={item}
          top={posterHeight(width) - DISC.size - DISC.inset}
          right={posterSlack(width) + DISC.inset}
        />
      )}
    </View>
  );
});

/**
 * The label follows the action: a film is played, while any other kind is opened like the card
 * itself.
 */
function PlayDisc({ item, top, right }: { item: Poster; top: number; right: number }) {
  const { services, playVod } = useApp();
  const isFilm = item.kind === 'movie';
  return (
    <PressTarget
      role="button"
      aria-label={`${isFilm ? 'Lire' : 'Ouvrir'} ${item.title}`}
      hitSlop={DISC.reach}
      onPress={() => (isFilm ? playVod(services.vod.movieRequest(item.id)) : openVod(item))}
      style={(state) => [styles.disc, { top, right }, isActive(state) && styles.activeDisc]}
    >
      <Icon name="play" size={16} color={stage.ink} />
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    width: DISC.size,
    height: DISC.size,
    borderRadius: radius.pill,
    backgroundColor: stage.control,
  },
  activeDisc: { backgroundColor: stage.playHover },
});
