/**
 * Holds the app's colours as plain data: the general palette, status colours, the player's own set
 * and the tones of statistics. Where a colour has eight digits, the last two are its opacity, so
 * `B8` is about 72%. Several such colours repeat the digits of another by hand: `fgSoft` those of
 * `fg`, `searchMark` those of `accent`, `liveHalo` those of `semantic.live`. A change to the base
 * has to be made in them too.
 */
const darkColors = {
  bg: '#070B0F',
  surface: '#0F1419',
  raised: '#181D23',
  fg: '#F1F4F6',
  muted: '#9FA5AC',
  border: '#22272C',
  accent: '#59A0F9',
  onAccent: '#070B0F',
  accentSoft: '#1A2837',
  scrim: '#010203B8',
  glassSolid: '#0E1318',
  fgSoft: '#F1F4F617',
  fgSoft2: '#F1F4F629',
  progressTrack: '#F1F4F62E',
  cardHover: '#1D2227',
  searchMark: '#59A0F94C',
  liveHalo: '#F1444540',
  guideNow: '#2C3136',
  guideNowBorder: '#F1F4F638',
  guideHover: '#30353A',
};

/**
 * Without `as const` above, each value is typed as a string: the keys are fixed, the colours are
 * not.
 */
export type ThemeColors = Readonly<typeof darkColors>;

/** The app is always dark. */
export const colors: ThemeColors = darkColors;

export const semantic = { live: '#F14445', ok: '#54C57A', warn: '#EFB146' } as const;

/** The player, and whatever is drawn over a full-bleed picture. */
export const stage = {
  bg: '#000101',
  fg: '#F3F5F8',
  control: '#F8F8F8',
  white: '#FFFFFF',
  playHover: '#D5D8DA',
  ink: '#080C0F',
  popover: '#12171BF0',
  logoBg: '#12171B',
  logoBorder: '#292E34',
  errorOverlay: '#000101DB',
  controlsGradient:
    'linear-gradient(to bottom, rgba(0, 0, 0, 0.65) 0%, rgba(0, 0, 0, 0) 22%, rgba(0, 0, 0, 0) 58%, rgba(0, 0, 0, 0.8) 100%)',
  scrubTrack: '#FFFFFF40',
  buttonHover: '#FFFFFF24',
  rowHover: '#FFFFFF12',
  border: '#FFFFFF1A',
  stripCell: '#FFFFFF14',
  stripNow: '#FFFFFF2E',
  liveButton: '#FFFFFF24',
  liveButtonHover: '#FFFFFF3D',
  side: '#040608',
  rowActive: '#FFFFFF21',
} as const;

export const line = { interactive: '#6E757D' } as const;

/**
 * Each `button` is its tone's `ink` at 12% opacity, written in decimal: #33101A is 51, 16, 26.
 */
export const statTones = {
  rose: { fill: '#F7B4C4', ink: '#33101A', button: 'rgba(51, 16, 26, 0.12)' },
  yellow: { fill: '#F4E07C', ink: '#2A2208', button: 'rgba(42, 34, 8, 0.12)' },
  green: { fill: '#AEE6B8', ink: '#0E2A16', button: 'rgba(14, 42, 22, 0.12)' },
} as const;

export type StatTone = keyof typeof statTones;
