/*
 * Picks the component for a scene by its `kind`, which also narrows `scene` to the type that
 * component takes. `height` is held back from the shared props because only the film scene
 * receives it.
 */
import type { Scene } from '@/features/salon/useSalonScenes';
import { ChannelScene } from './ChannelScene';
import { FilmScene } from './FilmScene';
import { MatchScene } from './MatchScene';
import { NewsScene } from './NewsScene';
import type { SceneProps } from './scene-parts';

export function SalonSceneView({ scene, height, ...shared }: SceneProps<Scene['kind']> & { height: number }) {
  switch (scene.kind) {
    case 'channel':
      return <ChannelScene scene={scene} {...shared} />;
    case 'match':
      return <MatchScene scene={scene} {...shared} />;
    case 'news':
      return <NewsScene scene={scene} {...shared} />;
    case 'film':
      return <FilmScene scene={scene} height={height} {...shared} />;
  }
}
