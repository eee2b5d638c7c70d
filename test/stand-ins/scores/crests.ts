/*
 * Gives each team a crest address and draws the picture that belongs to it, without storing
 * either. `crestUrl` writes the abbreviation and two colours into the path, and `drawCrest` reads
 * them back with `CREST_PATH`, so the two formats must change together.
 */
import { cycleThrough, hashText } from '@test/stand-ins/random';
import type { Team } from '@test/stand-ins/teams';

export const CRESTS_HOST = 'crests.scores.example';

/**
 * Takes 2 to 4 capitals or digits and two colours of six lowercase hex digits, as in
 * `/crests/AJA-d2122e-ffffff.svg`. A team with a lowercase abbreviation or capitals in its colours
 * would get no crest.
 */
const CREST_PATH = /^\/crests\/([A-Z0-9]{2,4})-([0-9a-f]{6})-([0-9a-f]{6})\.svg$/;

const OUTLINES = [
  'M64 6l50 14v42c0 30-22 50-50 61C36 112 14 92 14 62V20z',
  'M64 6a58 58 0 1 0 .01 0z',
  'M18 10h92v62c0 24-24 40-46 51C42 112 18 96 18 72z',
  'M64 4l52 30v60l-52 30-52-30V34z',
];

const PATTERNS = [
  'M28 0h14v128H28zM57 0h14v128H57zM86 0h14v128H86z',
  'M0 96L104 0h24v12L8 128H0z',
  'M64 0h64v128H64z',
  'M0 22h128v12H0zM0 92h128v12H0z',
  'M0 14l64 26 64-26v16L64 56 0 30zM0 78l64 26 64-26v14l-64 26L0 92z',
];

export function crestUrl({ abbreviation, color, altColor }: Team): string {
  return `https://${CRESTS_HOST}/crests/${abbreviation}-${color}-${altColor}.svg`;
}

/** An invented crest, drawn from what its path says of the team. */
export function drawCrest(path: string): string | null {
  const [, letters, color, altColor] = CREST_PATH.exec(path) ?? [];
  if (!letters) return null;
  // The outline depends on the whole path, colours included, but the pattern below only on the
  // letters.
  const outline = cycleThrough(OUTLINES, hashText(path));
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 128 128">
<clipPath id="outline"><path d="${outline}"/></clipPath>
<g clip-path="url(#outline)">
<path d="M0 0h128v128H0z" fill="#${color}"/>
<path d="${cycleThrough(PATTERNS, hashText(letters))}" fill="#${altColor}" opacity=".9"/>
<path d="M0 46h128v34H0z" fill="#10141c" opacity=".88"/>
</g>
<path d="${outline}" fill="none" stroke="#f2efe6" stroke-width="4" stroke-linejoin="round"/>
<text x="64" y="72" text-anchor="middle" font-family="Arial,sans-serif" font-size="26" font-weight="700" fill="#fff">${letters}</text>
</svg>`;
}
