/*
 * Draws a film with its poster, title and, where present, its details and plot. The poster's size
 * comes from the window's height and the room that `useFeatureHeight` reports, the remaining sizes
 * from `SalonSizes`. With a backdrop picture a dark veil goes between it and the text; otherwise a
 * plain `Backdrop` in the title's palette is used.
 */
import { StyleSheet, View } from 'react-native';
import { salonKicker } from '@/core/notices';
import { posterSize } from '@/features/salon/salon-sizes';
import { FallbackPicture, heroPalette, hhmm, shape } from '@/ui';
import {
  Backdrop,
  Feature,
  PictureBackdrop,
  type SceneProps,
  SceneRoom,
  useFeatureHeight,
} from './scene-parts';
import { Kicker, Sub, Title } from './scene-text';

export function FilmScene({ scene, now, sizes, height }: SceneProps<'film'> & { height: number }) {
  const { title, meta, plot, posterUrl, backdropUrl } = scene.poster;
  const palette = heroPalette(title);
  const isCentred = !sizes.wide;
  // Held sideways, a small phone would have the poster touch the date.
  const room = useFeatureHeight(sizes.pad);
  // The smallest limit wins: a wide window 1000 high would give 620 × 437, but only if the room is
  // at least 620.
  const size = posterSize({ windowHeight: height, wide: sizes.wide, room });
  // Without a URL there is no frame either, so `Feature` gets no picture. The palette's surface
  // colour fills the frame behind the image.
  const poster = posterUrl && (
    <View aria-hidden style={[styles.poster, size, { backgroundColor: palette.surface }]}>
      <FallbackPicture uri={posterUrl} />
    </View>
  );

  return (
    <>
      {backdropUrl ? (
        <>
          <PictureBackdrop palette={palette} uri={backdropUrl} seed={scene.id} />
          <View style={styles.veil} />
        </>
      ) : (
        <Backdrop palette={palette} />
      )}
      <SceneRoom pad={sizes.pad}>
        <Feature picture={poster} sizes={sizes}>
          <Kicker text={salonKicker(scene, now, hhmm)} size={sizes.kicker} isCentred={isCentred} />
          <Title text={title} size={sizes.title} lines={3} isCentred={isCentred} />
          {meta ? <Sub text={meta} size={sizes.sub} lines={1} isCentred={isCentred} /> : null}
          {plot ? (
            <Sub text={plot} size={sizes.sub} lines={sizes.wide ? 4 : 3} isCentred={isCentred} />
          ) : null}
        </Feature>
      </SceneRoom>
    </>
  );
}

/**
 * The poster needs `overflow: 'hidden'` so that its picture follows the rounded corners.
 */
const styles = StyleSheet.create({
  // The text is in the middle, where the scrim alone is too light for a bright picture.
  veil: { ...StyleSheet.absoluteFill, backgroundColor: '#00000080' },
  poster: { overflow: 'hidden', borderRadius: shape.card, boxShadow: '0 24px 60px rgba(0, 0, 0, 0.55)' },
});
