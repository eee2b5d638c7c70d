/*
 * Lists the theme ids and gives each one its texts, emoji, colours and particles. The id types are
 * derived from the two arrays, and CONTENT must cover them all to compile. season-moment.ts reads
 * CONTENT by id, copies the look into a theme and words a celebration's banner from soon and now.
 * When a celebration runs, and which one wins, is decided in celebrations.ts.
 */
import type { ParticleKind } from './particles';

/**
 * A new id needs an entry in CONTENT, which the compiler demands, and a rule in celebrations.ts,
 * which it doesn't: without the rule the theme appears in ALL_THEMES but never goes live. The
 * order here is that of ALL_THEMES and has no say in which celebration wins.
 */
export const CELEBRATION_IDS = [
  'halloween',
  'avent',
  'noel',
  'nouvel-an',
  'saint-valentin',
  'paques',
  'saint-patrick',
  'fete-musique',
  'fete-quebec',
  'fete-canada',
  'quatorze-juillet',
  'action-de-grace',
  'black-friday',
  'rentree',
] as const;
/**
 * A new id must also get an opposite in OPPOSITE_SEASONS, whose keys buildTheme uses to recognise
 * a season.
 */
export const SEASON_IDS = ['printemps', 'ete', 'automne', 'hiver'] as const;

export type CelebrationId = (typeof CELEBRATION_IDS)[number];
export type SeasonId = (typeof SEASON_IDS)[number];
export type ThemeId = CelebrationId | SeasonId;

/**
 * Channels stay separate numbers, from 0 to 255 in CONTENT, unlike the accent, which is one
 * string.
 */
type Rgb = { r: number; g: number; b: number };

/**
 * buildTheme copies the look but leaves out soon and now, so a SeasonTheme carries the finished
 * banner, not its parts.
 */
export type ThemeContent = {
  label: string;
  /**
   * The tuple type demands at least one emoji, so the first can be read without a check for
   * undefined.
   */
  emoji: readonly [string, ...string[]];
  /** The accent is "#rrggbb", so that screens can append an alpha. */
  palette: { accent: string; ambient: readonly [Rgb, Rgb, Rgb] };
  /**
   * A key of PARTICLES, or null for a theme without any, such as ete or black-friday.
   */
  particles: ParticleKind | null;
  /** The celebration's name, as it follows "C’est bientôt ". */
  soon: string;
  /** The banner on the day. */
  now: string;
};

/**
 * A celebration's soon keeps its lower-case article because it lands mid-sentence: "la
 * Saint-Patrick" gives "C’est bientôt la Saint-Patrick", and bannerOf capitalises it the day
 * before, for "La Saint-Patrick, c’est demain". avent has its own countdown wording in bannerOf,
 * so its soon and now don't reach a banner.
 */
export const CONTENT: Record<ThemeId, ThemeContent> = {
  halloween: {
    label: 'Halloween',
    emoji: ['🎃', '🦇', '👻'],
    palette: { accent: '#FF8A2B', ambient: [rgb(176, 72, 12), rgb(96, 44, 140), rgb(30, 84, 58)] },
    particles: 'pumpkins',
    soon: 'Halloween',
    now: 'Joyeux Halloween !',
  },
  avent: {
    label: 'Avent',
    emoji: ['🎄', '✨'],
    palette: { accent: '#7BD389', ambient: [rgb(150, 32, 44), rgb(24, 100, 64), rgb(170, 130, 44)] },
    particles: 'snow',
    soon: 'Noël',
    now: 'Joyeux Noël !',
  },
  noel: {
    label: 'Noël',
    emoji: ['🎄', '🎅', '🎁'],
    palette: { accent: '#FF6B6B', ambient: [rgb(160, 30, 42), rgb(22, 104, 66), rgb(176, 136, 48)] },
    particles: 'snow',
    soon: 'Noël',
    now: 'Joyeux Noël !',
  },
  'nouvel-an': {
    label: 'Nouvel An',
    emoji: ['🥂', '🎆', '🎉'],
    palette: { accent: '#F5C451', ambient: [rgb(170, 124, 34), rgb(58, 46, 132), rgb(120, 44, 112)] },
    particles: 'confetti',
    soon: 'la nouvelle année',
    now: 'Bonne année !',
  },
  'saint-valentin': {
    label: 'Saint-Valentin',
    emoji: ['💘', '🌹', '💕'],
    palette: { accent: '#FF7AA2', ambient: [rgb(164, 32, 78), rgb(116, 34, 108), rgb(186, 66, 66)] },
    particles: 'hearts',
    soon: 'la Saint-Valentin',
    now: 'Joyeuse Saint-Valentin !',
  },
  paques: {
    label: 'Pâques',
    emoji: ['🐣', '🐰', '🌷'],
    palette: { accent: '#C5A8FF', ambient: [rgb(116, 94, 170), rgb(72, 140, 106), rgb(170, 128, 62)] },
    particles: 'eggs',
    soon: 'Pâques',
    now: 'Joyeuses Pâques !',
  },
  'saint-patrick': {
    label: 'Saint-Patrick',
    emoji: ['☘️', '🍀'],
    palette: { accent: '#4ADE80', ambient: [rgb(22, 120, 66), rgb(44, 150, 98), rgb(160, 128, 34)] },
    particles: 'clovers',
    soon: 'la Saint-Patrick',
    now: 'Bonne Saint-Patrick !',
  },
  'fete-musique': {
    label: 'Fête de la musique',
    emoji: ['🎶', '🎸', '🥁'],
    palette: { accent: '#FF6FB5', ambient: [rgb(170, 44, 128), rgb(44, 96, 170), rgb(160, 108, 34)] },
    particles: 'notes',
    soon: 'la fête de la musique',
    now: 'Bonne fête de la musique !',
  },
  'fete-quebec': {
    label: 'Fête nationale du Québec',
    emoji: ['⚜️', '🎆'],
    palette: { accent: '#6AA9FF', ambient: [rgb(32, 74, 160), rgb(64, 118, 200), rgb(70, 90, 150)] },
    particles: 'sparkles',
    soon: 'la fête nationale du Québec',
    now: 'Bonne fête nationale !',
  },
  'fete-canada': {
    label: 'Fête du Canada',
    emoji: ['🍁', '🇨🇦'],
    palette: { accent: '#FF6B5E', ambient: [rgb(178, 32, 32), rgb(128, 30, 44), rgb(150, 108, 108)] },
    particles: 'maple',
    soon: 'la fête du Canada',
    now: 'Bonne fête du Canada !',
  },
  'quatorze-juillet': {
    label: '14 juillet',
    emoji: ['🇫🇷', '🎆'],
    palette: { accent: '#6A9BFF', ambient: [rgb(32, 62, 168), rgb(150, 152, 180), rgb(176, 32, 44)] },
    particles: 'sparkles',
    soon: 'le 14 juillet',
    now: 'Bon 14 juillet !',
  },
  'action-de-grace': {
    label: 'Action de grâce',
    emoji: ['🦃', '🍂', '🥧'],
    palette: { accent: '#FFA94D', ambient: [rgb(160, 84, 22), rgb(136, 54, 32), rgb(116, 94, 32)] },
    particles: 'leaves',
    soon: 'l’Action de grâce',
    now: 'Joyeuse Action de grâce !',
  },
  'black-friday': {
    label: 'Black Friday',
    emoji: ['🛍️', '🏷️'],
    palette: { accent: '#F5C451', ambient: [rgb(160, 120, 34), rgb(44, 44, 70), rgb(128, 32, 32)] },
    particles: null,
    soon: 'le Black Friday',
    now: 'C’est le Black Friday',
  },
  rentree: {
    label: 'Rentrée',
    emoji: ['🎒', '📚'],
    palette: { accent: '#5CC8FF', ambient: [rgb(44, 96, 168), rgb(160, 120, 34), rgb(44, 126, 116)] },
    particles: null,
    soon: 'la rentrée',
    now: 'C’est la rentrée',
  },
  printemps: {
    label: 'Printemps',
    emoji: ['🌸', '🌱'],
    palette: { accent: '#FF9EC4', ambient: [rgb(160, 76, 116), rgb(54, 136, 86), rgb(126, 116, 44)] },
    particles: 'petals',
    soon: '',
    now: '',
  },
  ete: {
    label: 'Été',
    emoji: ['☀️', '🌴'],
    palette: { accent: '#FFC857', ambient: [rgb(176, 114, 24), rgb(24, 114, 146), rgb(166, 66, 66)] },
    particles: null,
    soon: '',
    now: '',
  },
  automne: {
    label: 'Automne',
    emoji: ['🍂', '🍁'],
    palette: { accent: '#F29B4B', ambient: [rgb(156, 74, 24), rgb(126, 44, 34), rgb(106, 86, 34)] },
    particles: 'leaves',
    soon: '',
    now: '',
  },
  hiver: {
    label: 'Hiver',
    emoji: ['❄️', '⛄'],
    palette: { accent: '#8EC5FF', ambient: [rgb(44, 86, 156), rgb(66, 106, 148), rgb(88, 66, 148)] },
    particles: 'snow',
    soon: '',
    now: '',
  },
};

/**
 * CONTENT calls this while the module loads, from above; that works because function declarations
 * are hoisted, whereas a const arrow function would throw there.
 */
function rgb(r: number, g: number, b: number): Rgb {
  return { r, g, b };
}
