/*
 * Holds the line art of the illustrations as path data, and the choice of a scene for an icon. A
 * scene is split by how its parts are painted, not by what they depict: `Illustration` gives each
 * field its own colour, width or fill. The shapes from `circle` and `rect` are joined to
 * handwritten paths, which works because each piece begins with an absolute `M`.
 */
import type { IconName } from './glyphs';
import { circle, rect } from './outlines';

export type IllustrationName = 'antenna' | 'signal' | 'evening' | 'search' | 'heart' | 'film' | 'box';

/** Outlines in a space 160 wide and 112 high. */
export type Scene = {
  lines: string;
  /**
   * Stroked at 3.5, twice the width of the other lines.
   */
  heavyLines?: string;
  /**
   * Painted first, so that `lines` lies over it.
   */
  faded?: { lines: string; opacity: number };
  /**
   * Filled with the ink rather than stroked, so the shapes must be closed.
   */
  stars?: string;
  /**
   * Stroked in the accent colour, which changes with the illustration's tone.
   */
  accentLines?: string;
  /**
   * Filled with the accent colour and painted last, over all the rest.
   */
  accentDot?: string;
};

export const SCENES: Readonly<Record<IllustrationName, Scene>> = {
  antenna: {
    lines:
      'M20 98Q80 84 140 98M80 90V46M70 90l10-28 10 28M73 76h14' +
      'M68 34a17 17 0 0 0 0 24M92 34a17 17 0 0 1 0 24',
    faded: { lines: 'M58 24a31 31 0 0 0 0 44M102 24a31 31 0 0 1 0 44', opacity: 0.55 },
    accentDot: circle(80, 46, 4),
  },
  signal: {
    lines: `${rect(36, 22, 88, 60, 10)}M64 96h32M80 82v14M46 54h14l6-12 8 24 8-20 6 12 8-4h18`,
    accentLines: 'M120 16l6-6M126 22l8-2M116 10V4',
  },
  evening: {
    lines:
      `${rect(40, 36, 80, 54, 10)}M66 100h28M80 90v10M66 28l14 8 14-12` +
      'M133.5 17.5a12 12 0 1 0 13 16a9 9 0 0 1-13-16z',
    stars: circle(30, 22, 1.6) + circle(142, 60, 1.6) + circle(22, 64, 1.2),
    accentDot: circle(80, 63, 3.2),
  },
  search: {
    lines: circle(72, 52, 26),
    heavyLines: 'M91 71l23 23',
    faded: { lines: 'M60 48h24M60 58h16', opacity: 0.6 },
    stars: circle(36, 86, 1.6) + circle(130, 66, 1.4),
    accentLines: 'M120 26v12M114 32h12',
  },
  heart: {
    lines:
      'M80 94C58 80 36 65 36 46c0-12.5 9-22 21-22c10 0 18.5 5 23 14c4.5-9 13-14 23-14c12 0 21 9.5 21 22c0 19-22 34-44 48z',
    stars: circle(24, 34, 1.6),
    accentLines: 'M132 18v10M127 23h10',
  },
  film: {
    lines: `${rect(40, 46, 80, 52, 8)}M42 45.5l-2.2-8.5a4 4 0 0 1 2.9-4.9l67.4-17.3a4 4 0 0 1 4.9 2.9l2.2 8.5z`,
    faded: { lines: 'M56 41.9l7-15M76 36.8l7-15M96 31.6l7-15M52 64h40M52 76h28', opacity: 0.6 },
    accentDot: circle(104, 82, 4),
  },
  box: {
    lines: 'M44 50l36 12 36-12v40l-36 12-36-12zM80 62v40M44 50L32 36l36-10 12 12zM116 50l12-14-36-10-12 12z',
    accentLines: 'M80 12v8M70 16l4 4M90 16l-4 4',
  },
};

/**
 * Several icons may share a scene: `clock` and `guide` both give `evening`. An icon that is not
 * listed has none.
 */
const SCENE_OF_ICON: Partial<Record<IconName, IllustrationName>> = {
  src: 'antenna',
  globe: 'antenna',
  empty: 'box',
  refresh: 'box',
  play: 'film',
  film: 'film',
  series: 'film',
  lib: 'film',
  alert: 'signal',
  wifioff: 'signal',
  live: 'evening',
  clock: 'evening',
  guide: 'evening',
  search: 'search',
  heart: 'heart',
};

/**
 * A missing entry becomes null, so a caller must be ready to show no illustration.
 */
export function illustrationFor(icon: IconName): IllustrationName | null {
  return SCENE_OF_ICON[icon] ?? null;
}
