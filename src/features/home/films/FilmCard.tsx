/*
 * Draws a film card that plays the film on a press and opens its page on a long press. The reason
 * for the choice takes the place of the usual details under the title, and is read out too.
 */
import type { Poster } from '@/core/vod';
import { CardCaption, openVod, PlayBadge, PosterFace } from '@/features/posters';
import { useApp } from '@/state';
import { PressableScale, useScreenLayout } from '@/ui';

/**
 * `width` sizes both the card's frame and the poster, so the caller must give its rail the same
 * item width.
 */
export function FilmCard({ poster, reason, width }: { poster: Poster; reason: string; width: number }) {
  const { services, playVod } = useApp();
  const { compact } = useScreenLayout();
  const { id, title, posterUrl, backdropUrl, badge } = poster;

  return (
    <PressableScale
      role="button"
      aria-label={`Lire ${title}, ${reason}`}
      accessibilityHint="Appui long : ouvrir la fiche du film"
      lift={false}
      frame={{ width }}
      onPress={() => playVod(services.vod.movieRequest(id))}
      onLongPress={() => openVod(poster)}
    >
      <PosterFace title={title} posterUrl={posterUrl} backdropUrl={backdropUrl} width={width} badge={badge}>
        <PlayBadge size={30} inset={6} />
      </PosterFace>
      <CardCaption title={title} meta={reason} metaLines={compact ? 2 : 3} />
    </PressableScale>
  );
}
