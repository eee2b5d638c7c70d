/** Bounds in degrees, all four included. */
export type Box = { south: number; north: number; west: number; east: number };

export const NORTH_AMERICA_BOX: Box = { south: 14, north: 84, west: -170, east: -50 };
export const QUEBEC_BOX: Box = { south: 45, north: 62, west: -79.5, east: -57 };

export const OVERSEAS_BOXES: Record<string, Box> = {
  RE: { south: -21.5, north: -20.8, west: 55.1, east: 55.9 },
  GP: { south: 15.8, north: 16.6, west: -61.9, east: -60.9 },
  MQ: { south: 14.3, north: 14.95, west: -61.3, east: -60.7 },
  GF: { south: 2, north: 5.9, west: -54.7, east: -51.5 },
  YT: { south: -13.1, north: -12.5, west: 44.9, east: 45.4 },
};

/** Small countries come before the large ones whose boxes cover them. */
export const COUNTRY_BOXES: Record<string, Box> = {
  LU: { south: 49.4, north: 50.2, west: 5.7, east: 6.55 },
  BE: { south: 49.5, north: 51.5, west: 2.5, east: 6.4 },
  NL: { south: 50.75, north: 53.6, west: 3.3, east: 7.25 },
  CH: { south: 45.8, north: 47.85, west: 5.95, east: 10.5 },
  AT: { south: 46.4, north: 49.05, west: 9.5, east: 17.2 },
  IE: { south: 51.4, north: 55.4, west: -10.7, east: -5.9 },
  PT: { south: 36.9, north: 42.2, west: -9.6, east: -6.2 },
  GB: { south: 49.9, north: 60.9, west: -8.2, east: 1.8 },
  FR: { south: 41.3, north: 51.1, west: -5.2, east: 9.6 },
  ES: { south: 35.9, north: 43.8, west: -9.4, east: 4.4 },
  DE: { south: 47.3, north: 55.1, west: 5.9, east: 15.1 },
  IT: { south: 36.6, north: 47.1, west: 6.6, east: 18.6 },
  MA: { south: 27.6, north: 35.9, west: -13.2, east: -1 },
  DZ: { south: 19, north: 37.1, west: -8.7, east: 12 },
  TN: { south: 30.2, north: 37.4, west: 7.5, east: 11.6 },
  SN: { south: 12.3, north: 16.7, west: -17.6, east: -11.3 },
  CI: { south: 4.3, north: 10.7, west: -8.6, east: -2.5 },
  CM: { south: 1.7, north: 13.1, west: 8.5, east: 16.2 },
  GH: { south: 4.7, north: 11.2, west: -3.3, east: 1.2 },
  NG: { south: 4.3, north: 13.9, west: 2.7, east: 14.7 },
  KE: { south: -4.7, north: 5, west: 33.9, east: 41.9 },
  ZA: { south: -34.9, north: -22.1, west: 16.4, east: 32.9 },
  IN: { south: 6.7, north: 35.7, west: 68.1, east: 97.4 },
  BR: { south: -33.8, north: 5.3, west: -74, east: -34.7 },
  AU: { south: -43.7, north: -10.6, west: 112.9, east: 153.7 },
  NZ: { south: -47.4, north: -34.3, west: 166.4, east: 178.6 },
};
