export type GlassLevel = 'thin' | 'regular' | 'thick';

export type GlassMaterial = {
  /** Strength of the platform's blur view. */
  intensity: number;
  /** Translucent fill over the blur. */
  tint: string;
  /** Opaque fill where nothing is blurred. */
  solid: string;
  border: string;
  /** The top edge, where the light falls. */
  highlight: string;
  backdropFilter: string;
};

export const glass: Readonly<Record<GlassLevel, GlassMaterial>> = {
  thin: {
    intensity: 30,
    tint: 'rgba(14, 18, 24, 0.5)',
    solid: '#1A1F26',
    border: 'rgba(255, 255, 255, 0.12)',
    highlight: 'rgba(255, 255, 255, 0.2)',
    backdropFilter: 'blur(14px) saturate(150%)',
  },
  regular: {
    intensity: 50,
    tint: 'rgba(16, 20, 27, 0.62)',
    solid: '#141920',
    border: 'rgba(255, 255, 255, 0.14)',
    highlight: 'rgba(255, 255, 255, 0.24)',
    backdropFilter: 'blur(26px) saturate(170%)',
  },
  thick: {
    intensity: 80,
    tint: 'rgba(12, 15, 21, 0.8)',
    solid: '#10141A',
    border: 'rgba(255, 255, 255, 0.16)',
    highlight: 'rgba(255, 255, 255, 0.26)',
    backdropFilter: 'blur(40px) saturate(180%)',
  },
};

export type ElevationName = 'card' | 'panel' | 'float';

/** A CSS box shadow. */
export type ElevationLevel = string;

export const elevation: Readonly<Record<ElevationName, ElevationLevel>> = {
  card: '0px 10px 24px rgba(0, 0, 0, 0.35)',
  panel: '0px 18px 44px rgba(0, 0, 0, 0.42)',
  float: '0px 26px 64px rgba(0, 0, 0, 0.5)',
};
