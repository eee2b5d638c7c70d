/*
 * Holds the shared shape of the mini bar: its frame, its video box and its glass background. The
 * height comes from the state module, and the rounding is derived from it, so the ends stay half
 * circles if the height changes.
 */
import { StyleSheet } from 'react-native';
import { NOW_PLAYING } from '@/state';
import { GlassSurface, stage } from '@/ui';

const NOW_PLAYING_THUMB = { width: 92, height: 52, radius: 12 } as const;

/** The radius of the bar's two round ends. */
export const BAR_END = NOW_PLAYING.height / 2;

/**
 * Fills its parent and ignores presses. It has to be rendered before the bar's content, or it
 * would cover it.
 */
export function NowPlayingGlass() {
  return <GlassSurface material="thick" elevation="float" style={nowPlayingStyles.glass} />;
}

export const nowPlayingStyles = StyleSheet.create({
  frame: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    height: NOW_PLAYING.height,
    paddingLeft: 14,
    paddingRight: 4,
    borderRadius: BAR_END,
  },
  video: {
    width: NOW_PLAYING_THUMB.width,
    height: NOW_PLAYING_THUMB.height,
    overflow: 'hidden',
    borderRadius: NOW_PLAYING_THUMB.radius,
    backgroundColor: stage.bg,
  },
  glass: { ...StyleSheet.absoluteFill, borderRadius: BAR_END, pointerEvents: 'none' },
});
