/*
 * Turns a window's width into layout decisions and sizes. The form factor and the width choose the
 * shell, while `compact` and `wide` follow the width alone. Most sizes are a percentage of the
 * width held between two bounds.
 */
import { clamp } from '@/core/base';

export type FormFactor = 'mac' | 'ipad' | 'phone' | 'android';
export type ShellKind = 'sidebar' | 'top-tabs' | 'tab-bar';
export type ShellLayout = { shell: ShellKind; narrowSidebar: boolean; compact: boolean; wide: boolean };
export type RailCardKind = 'channel' | 'tonight';

/**
 * This limit is inclusive, so 640 is still compact. The two below already belong to the larger
 * layout.
 */
const COMPACT_UP_TO = 640;
const WIDE_FROM = 1000;
const FULL_SIDEBAR_FROM = 1080;

/**
 * The flags are independent of the shell: a Mac window 600 wide is compact and still has a
 * sidebar, a narrow one.
 */
export function computeLayout(formFactor: FormFactor, width: number): ShellLayout {
  const shell = shellFor(formFactor, width);
  return {
    shell,
    narrowSidebar: shell === 'sidebar' && width < FULL_SIDEBAR_FROM,
    compact: width <= COMPACT_UP_TO,
    wide: width >= WIDE_FROM,
  };
}

/** A percentage of `value`, kept between `min` and `max`. */
export function cq(value: number, min: number, percentage: number, max: number): number {
  return clamp((value * percentage) / 100, min, max);
}

/** Sizes that follow the window's width. */
export const fluid = {
  pad: (width: number) => cq(width, 16, 3.2, 40),
  pageTitle: (width: number) => cq(width, 30, 4.2, 44),
  heroTitle: (width: number) => cq(width, 32, 5, 60),
  playerTitle: (width: number) => cq(width, 24, 3.4, 40),
  onboardingTitle: (width: number, isWelcome: boolean) =>
    isWelcome ? cq(width, 36, 7, 60) : cq(width, 30, 5, 44),
  channelCardWidth: (width: number) => cq(width, 220, 24, 290),
  posterWidth: (width: number) => cq(width, 118, 13, 176),
} as const;

export function railCardWidth(kind: RailCardKind, width: number, compact: boolean): number {
  // Both kinds share one width when compact, the one case that is rounded to a whole number.
  if (compact) return Math.round(cq(width, 240, 64, 300));
  if (kind === 'channel') return fluid.channelCardWidth(width);
  if (kind === 'tonight') return cq(width, 240, 26, 300);
  throw new Error(`Unknown rail card ${String(kind)}`);
}

/**
 * The last column has no gap after it, so one gap is added to the width and each column then
 * counts as cell plus gap. A width too small for one cell still gives one column.
 */
export function gridColumns(availableWidth: number, minCellWidth: number, gap: number): number {
  return Math.max(1, Math.floor((availableWidth + gap) / (minCellWidth + gap)));
}

function shellFor(formFactor: FormFactor, width: number): ShellKind {
  switch (formFactor) {
    case 'android':
    case 'phone':
      return 'tab-bar';
    case 'ipad':
      return width >= WIDE_FROM ? 'sidebar' : 'top-tabs';
    case 'mac':
      return 'sidebar';
    // The union leaves no value for this case. It stops one that the compiler couldn't check,
    // where the function would otherwise return undefined.
    default:
      throw new Error(`Unknown form factor: ${String(formFactor)}`);
  }
}
