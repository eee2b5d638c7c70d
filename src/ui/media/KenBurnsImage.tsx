/*
 * Shows a cover picture inside a box that fills its parent, and hands it to `Drift` when the
 * motion plan allows the effect. The box's ref and layout callback feed the viewport hook, whose
 * answer, together with `paused`, decides whether the drift runs.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useInViewport, type ViewHandle } from '@/ui/layout/ViewportProvider';
import { useMotion } from '@/ui/motion/useMotion';
import { Drift } from './Drift';
import { FallbackPicture } from './FallbackPicture';
import type { PictureProps } from './Picture.types';

type KenBurnsImageProps = { uri: string; seed: string; paused?: boolean; style?: PictureProps['style'] };

/** A cover picture that slowly zooms and drifts while it is on screen. */
export function KenBurnsImage({ uri, seed, paused = false, style }: KenBurnsImageProps) {
  const box = useRef<ViewHandle>(null);
  const { inView, onLayout } = useInViewport(box);
  const { kenBurns } = useMotion();
  // Both branches use this one element, so the picture keeps its address and style with or without
  // the drift.
  const picture = <FallbackPicture uri={uri} style={style} />;

  return (
    <View ref={box} aria-hidden onLayout={onLayout} style={styles.box}>
      {kenBurns ? (
        <Drift seed={seed} isRunning={inView && !paused}>
          {picture}
        </Drift>
      ) : (
        picture
      )}
    </View>
  );
}

/**
 * Clipping hides what a scaled picture pushes past the box.
 */
const styles = StyleSheet.create({
  box: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
