import { StyleSheet } from 'react-native';
import { displayBold, fonts, stage, useScreenLayout } from '@/ui';

/** How far below the top inset the score, the flash and the gesture readout lie. */
export const PLAYER_OVERLAY_TOP = 76;

/** The controls' distance from the sides of the safe area. */
export const STAGE_MARGIN = 20;

export const STAGE_LOGO = { background: stage.logoBg, border: stage.logoBorder, color: stage.fg } as const;

const SHORT_STAGE_BELOW = 480;
const CRAMPED_STAGE_BELOW = 760;

/** A phone held sideways, where whatever is centred on the stage must leave room for the controls. */
export function useIsShortStage(): boolean {
  return useScreenLayout().height < SHORT_STAGE_BELOW;
}

/** Sideways, or upright on a small phone: the titles reach into the picture. */
export function useIsCrampedStage(): boolean {
  return useScreenLayout().height < CRAMPED_STAGE_BELOW;
}

export const stageStyles = StyleSheet.create({
  /** Covers the stage; only its children receive touches. */
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
  card: { borderWidth: 1, borderColor: stage.border, backgroundColor: stage.popover },
  kicker: {
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 0.9,
    textTransform: 'uppercase',
    color: stage.fg,
    opacity: 0.65,
  },
  heading: { ...displayBold, color: stage.fg },
  note: { fontSize: 13, lineHeight: 18, color: stage.fg, opacity: 0.8 },
  figure: { fontFamily: fonts.mono, fontSize: 12, color: stage.fg },
});
