/*
 * Maps a work's genre to the scenes, colours and lettering that its pictures may be drawn from.
 * The tables are built once, as the module loads: palettes and letterings first, then the looks
 * that combine them with scene functions. lookOf() hands back one of these shared objects, not a
 * copy, so a caller must pick from its lists and leave them unchanged. OPEN_SKIES holds the scene
 * functions themselves, so membership is tested by identity and not by name.
 */
import type { Palette } from './canvas';
import type { Lettering } from './lettering';
import { creature, ensemble } from './scenes/characters';
import { eye, faceToFace, portrait, squad, vertigo } from './scenes/emblems';
import { depths, desert, forest, mountains, planet, road, sea } from './scenes/landscapes';
import type { Scene } from './scenes/props';
import { doorway, lovers, manor, skyline } from './scenes/towns';

/** What a genre's posters are drawn from. A cheerful one has a bright ground and its title on top. */
export type Look = { scenes: Scene[]; palettes: Palette[]; letterings: Lettering[]; isCheerful?: boolean };

/**
 * The five colours go by position: sky, haze, light, dark, accent. Here the sky is #2a0a12 and the
 * accent #ff7a1a. Swapping two of them raises no type error, it just paints the wrong parts.
 */
const EMBER = palette('#2a0a12 #c2371b #ffc25c #12050a #ff7a1a');
const DUSK = palette('#1b1b4b #b04a7a #ffc48a #120c24 #ffd166');
const TEAL = palette('#04222e #12808a #d6f5dc #031217 #ffb347');
const ICE = palette('#0a1a3a #3f7fc0 #e3f4ff #050c1c #7fe3ff');
const BLOOD = palette('#160305 #a80f1c #ff9b7a #0a0203 #ffd23f');
const MOSS = palette('#07160f #3c6b4a #dfeeb0 #040b07 #ffcf4a');
const NEON = palette('#12063a #b0208f #ffb0d0 #080320 #29e0ff');
const GOLD = palette('#3a1d0c #d9822b #ffeab0 #1a0c06 #ffd27a');
const STEEL = palette('#0e1419 #52697a #e6edf0 #06090c #ff3b30');
const ROSE = palette('#4a1a52 #ea6a84 #ffe0bd #260c2a #ffd1dc');
const DAWN = palette('#1f5a7a #e59a84 #fff0cf #122433 #ffe08a');
const LAGOON = palette('#06407a #1fb0d0 #e0fff8 #03142e #ffe066');
const VIOLET = palette('#0c0930 #5a43c9 #cfe0ff #06041a #ff5fd2');
const SODIUM = palette('#0c1a20 #b8801c #ffeaa0 #070b0d #ff4a2a');

/**
 * Comédie takes the whole list and Animation what slice(1) leaves, so reordering the entries
 * changes which palette Animation goes without.
 */
const BRIGHT = [
  palette('#ffb703 #ffd84d #fff3b0 #7a1f00 #e63946'),
  palette('#0d8fe0 #6fd0ff #e6f8ff #06305c #ffd60a'),
  palette('#e8384f #ff7b5c #ffd9a0 #5c0a1c #ffe14d'),
  palette('#0aa58e #74dfb8 #f2ffd6 #04413a #ffde59'),
  palette('#6a3fd6 #e58ad8 #ffe6c4 #26105c #ffe14d'),
];

const BLOCK: Lettering = { face: 'poster', isUpper: true, spacing: 0.02 };
const RACING: Lettering = { face: 'poster', isUpper: true, slant: 0.18 };
const THIN: Lettering = { face: 'condensed', isUpper: true, spacing: 0.16 };
const STERN: Lettering = { face: 'condensedBold', isUpper: true, spacing: 0.06 };
const ENGRAVED: Lettering = { face: 'engraved', isUpper: true, spacing: 0.04 };
const AIRY: Lettering = { face: 'light', isUpper: true, spacing: 0.24 };
const WIDE: Lettering = { face: 'wide', isUpper: true, spacing: 0.14 };
const HEAVY: Lettering = { face: 'heavy', isUpper: true };
const SLAB: Lettering = { face: 'serifBlack', isUpper: true };
const BOOK: Lettering = { face: 'serif' };
const ITALIC: Lettering = { face: 'serifItalic' };
const SCRIPT: Lettering = { face: 'script' };
const PLUMP: Lettering = { face: 'plump' };

/**
 * The fallback for a genre without an entry of its own. A scene listed twice takes two of the
 * places that a pick chooses from: portrait has 2 of 5 here.
 */
const DRAMA: Look = {
  scenes: [portrait, portrait, sea, mountains, faceToFace],
  palettes: [DAWN, GOLD, ICE, DUSK, TEAL],
  letterings: [BOOK, ITALIC, AIRY],
};

/**
 * Keys are matched exactly, accents and capitals included: 'Comedie' would miss its entry and get
 * DRAMA.
 */
const LOOKS: Record<string, Look> = {
  Thriller: {
    scenes: [vertigo, eye, doorway, portrait],
    palettes: [BLOOD, STEEL, TEAL, SODIUM, ICE],
    letterings: [THIN, STERN, HEAVY],
  },
  Comédie: { scenes: [ensemble], palettes: BRIGHT, letterings: [HEAVY, PLUMP, BLOCK], isCheerful: true },
  'Science-fiction': {
    scenes: [planet],
    palettes: [VIOLET, ICE, NEON, TEAL, EMBER],
    letterings: [WIDE, AIRY],
  },
  Action: { scenes: [road, squad], palettes: [EMBER, NEON, TEAL, BLOOD, GOLD], letterings: [RACING, BLOCK] },
  Animation: { scenes: [creature], palettes: BRIGHT.slice(1), letterings: [PLUMP], isCheerful: true },
  Policier: {
    scenes: [skyline, skyline, doorway],
    palettes: [STEEL, ICE, SODIUM, BLOOD, TEAL],
    letterings: [STERN, BLOCK],
  },
  Romance: { scenes: [lovers, faceToFace, sea], palettes: [ROSE, DUSK, DAWN], letterings: [SCRIPT, ITALIC] },
  Aventure: {
    scenes: [mountains, mountains, sea, forest],
    palettes: [GOLD, DAWN, TEAL, DUSK, LAGOON],
    letterings: [ENGRAVED],
  },
  Horreur: { scenes: [manor, forest, doorway], palettes: [BLOOD, MOSS, STEEL], letterings: [ENGRAVED, THIN] },
  Documentaire: { scenes: [depths, mountains, sea], palettes: [LAGOON, TEAL, ICE], letterings: [AIRY, BOOK] },
  Western: { scenes: [desert], palettes: [GOLD, EMBER, DAWN, BLOOD], letterings: [SLAB, ENGRAVED] },
  Adultes: { scenes: [planet], palettes: [ROSE, NEON], letterings: [SCRIPT] },
};

/** Scenes that leave their top free for a title. */
export const OPEN_SKIES = new Set([mountains, sea, desert, road, skyline, manor, ensemble, creature]);

/** The look of the first of a work's genres. */
export function lookOf(genres: string): Look {
  // 'Action,Horreur' gives the Action look. The part before the comma is used untrimmed, so '
  // Action' finds no entry, and an empty string looks up '' and ends at DRAMA too.
  return LOOKS[genres.split(',')[0] ?? ''] ?? DRAMA;
}

/**
 * Being a function declaration, it is hoisted, which lets the constants above call it while the
 * module loads; a const arrow function here would throw. Colours must be parted by single spaces,
 * since a double space yields an empty part and shifts the later ones. A missing colour becomes
 * ''.
 */
function palette(colors: string): Palette {
  const [sky = '', haze = '', light = '', dark = '', accent = ''] = colors.split(' ');
  return { sky, haze, light, dark, accent };
}
