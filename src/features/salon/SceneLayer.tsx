/*
 * Shows the current scene and, for the length of a fade, the one it replaced. `useLeavingScene`
 * notices the change of id and remembers the old scene until a timer clears it. Both layers read
 * one shared zoom value, so they have the same scale while they overlap. The caller draws the
 * content through the `children` function, which is called once for each visible scene.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  css,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { systemTimers } from '@/core/base';
import { curve, timeTo, useMotion } from '@/ui';
import { ZOOM_SCALE } from './salon-sizes';
import type { Scene } from './useSalonScenes';

const ZOOM_MS = 9000;
const FADE_IN = css.keyframes({ from: { opacity: 0 }, to: { opacity: 1 } });
const FADE_OUT = css.keyframes({ from: { opacity: 1 }, to: { opacity: 0 } });

type SceneLayerProps = { scene: Scene; children: (scene: Scene) => ReactNode };

/** Cross-fades from one scene to the next. The slow zoom carries on across scenes that both have it. */
export function SceneLayer({ scene, children: draw }: SceneLayerProps) {
  const { reduced, kenBurns } = useMotion();
  const fadeMs = crossfadeMs(reduced);
  const leaving = useLeavingScene(scene, fadeMs);
  const zoom = useSharedValue(1);
  // News and film scenes animate their own pictures.
  const zooms = ({ kind }: Scene) => kenBurns && (kind === 'channel' || kind === 'match');
  // Only the current scene decides whether the zoom runs; a leaving one merely follows the shared
  // value.
  const isZooming = zooms(scene);

  // Depends on the flag, not on the scene: from a channel to a match it stays true and the zoom
  // goes on. From film to channel it turns true and the zoom starts again at 1. The cleanup stops
  // the value where it is, so a leaving channel doesn't jump back.
  useEffect(() => {
    if (!isZooming) return;
    zoom.set(1);
    zoom.set(timeTo(ZOOM_SCALE, ZOOM_MS, curve.linear));
    return () => cancelAnimation(zoom);
  }, [isZooming, zoom]);

  // The id as key keeps a scene mounted when it turns from current to leaving, so only its
  // animation changes. The leaving scene comes first and the new one is drawn over it.
  return (leaving ? [leaving, scene] : [scene]).map((shown) => (
    <Animated.View
      key={shown.id}
      aria-hidden={shown === leaving}
      style={[
        styles.layer,
        {
          animationName: shown === leaving ? FADE_OUT : FADE_IN,
          animationDuration: fadeMs,
          animationFillMode: 'both',
        },
      ]}
    >
      {zooms(shown) ? (
        <Zoomed zoom={zoom}>{draw(shown)}</Zoomed>
      ) : (
        <View style={styles.layer}>{draw(shown)}</View>
      )}
    </Animated.View>
  ));
}

function crossfadeMs(reduced: boolean): number {
  return reduced ? 400 : 1100;
}

/** The scene that was just replaced, for as long as it fades. */
function useLeavingScene(scene: Scene, fadeMs: number): Scene | null {
  const [latest, setLatest] = useState(scene);
  const [leaving, setLeaving] = useState<Scene | null>(null);
  if (latest !== scene) {
    setLatest(scene);
    // A refreshed object with the same id replaces the old one without a fade. Setting state
    // during the render makes React render again before it commits, so no frame lacks the leaving
    // scene.
    if (latest.id !== scene.id) setLeaving(latest);
  }
  // If another scene leaves before the time is up, the cleanup cancels the old timer, which would
  // otherwise cut the new fade short.
  useEffect(
    () => (leaving ? systemTimers.after(fadeMs, () => setLeaving(null)) : undefined),
    [leaving, fadeMs],
  );
  return leaving;
}

function Zoomed({ zoom, children }: { zoom: SharedValue<number>; children: ReactNode }) {
  const zooming = useAnimatedStyle(() => ({ transform: [{ scale: zoom.get() }] }));
  return <Animated.View style={[styles.layer, zooming]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
