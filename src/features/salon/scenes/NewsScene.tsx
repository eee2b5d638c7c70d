/*
 * Draws one news story as a full scene: its picture, or a palette derived from its title where
 * there is none, with the words stacked at the bottom. The story's age is measured against the
 * `now` prop, so it moves on only when the parent passes a new time.
 */
import { StyleSheet, View } from 'react-native';
import { salonKicker } from '@/core/notices';
import { sourceName } from '@/features/salon/salon-lines';
import { heroPalette, hhmm, relativeTime, space } from '@/ui';
import { PictureBackdrop, type SceneProps, SceneRoom } from './scene-parts';
import { Kicker, Sub, Title } from './scene-text';

export function NewsScene({ scene, now, sizes }: SceneProps<'news'>) {
  const { story } = scene;
  const palette = heroPalette(story.title);
  return (
    <>
      <PictureBackdrop palette={palette} uri={story.image} seed={scene.id} />
      <SceneRoom pad={sizes.pad}>
        <View style={styles.words}>
          <Kicker text={salonKicker(scene, now, hhmm)} size={sizes.kicker} />
          <Title text={story.title} size={sizes.title} lines={4} />
          <Sub text={`${sourceName(story)} · ${relativeTime(story.at, now)}`} size={sizes.sub} lines={1} />
        </View>
      </SceneRoom>
    </>
  );
}

const styles = StyleSheet.create({
  words: { flex: 1, justifyContent: 'flex-end', gap: space.s3 },
});
