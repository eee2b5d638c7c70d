/**
 * Collects the shared spacing, corner radii, stacking order and fixed dimensions as plain numbers.
 */
export const space = { s1: 4, s2: 8, s3: 12, s4: 16 } as const;

export const radius = { xs: 6, sm: 8, md: 12, lg: 18, pill: 999, logo: 10 } as const;

/** Corner radii of the large elements. */
export const shape = { window: 30, panel: 24, card: 18, thumb: 14 } as const;

export const rhythm = { section: 32, railGap: 12, cardPad: 12, cardGap: 8, tight: 4 } as const;

/**
 * Higher values are drawn above lower ones. `browser` and `rewards` are equal, so between siblings
 * the later one is on top.
 */
export const z = {
  bar: 30,
  mini: 40,
  salon: 45,
  player: 60,
  scrim: 70,
  browser: 75,
  rewards: 75,
  toast: 80,
  onboarding: 90,
} as const;

export const DISABLED_OPACITY = 0.45;

export const SIDEBAR_WIDTH = 232;
export const SIDEBAR_NARROW_WIDTH = 72;

export const PLAYER_POPOVER = 280;
export const PLAYER_PLAY_BUTTON = 58;
/** @public */
export const PLAYER_SIDE_PANEL = 340;

/**
 * The guide's scroll test counts rows by this height of 64.
 */
export const GUIDE = { channelWidth: 168, rowHeight: 64, headerHeight: 40, maxHeight: 640 } as const;
