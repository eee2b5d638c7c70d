/*
 * Draws field markings as SVG in fixed coordinates, which the caller's view box scales.
 * `SurfaceLines` picks a drawing by surface and puts it in a group that sets the stroke and no
 * fill; shapes inherit both unless they set their own. The helpers return path strings, not
 * elements, so that several can be joined into one path.
 */
import type { ReactElement } from 'react';
import { Circle, G, Path, Rect } from 'react-native-svg';
import type { Surface } from '@/features/matches/colors/sport-theme';

/**
 * Many drawings hold coordinates made for this size, such as 160 for the middle, so a change here
 * means going through them.
 */
export const SURFACE_WIDTH = 320;
export const SURFACE_HEIGHT = 180;

const CENTRE = { cx: SURFACE_WIDTH / 2, cy: SURFACE_HEIGHT / 2 };
/**
 * Leaves 12 on each side: 12 + 296 + 12 = 320 and 12 + 156 + 12 = 180.
 */
const BOUNDARY = box(12, 12, 296, 156);
const HALFWAY = across(160);
/**
 * Nine lines, 27 apart, from 52 to 52 + 27 × 8 = 268. The fifth falls on the middle, 160.
 */
const YARD_LINES = Array.from({ length: 9 }, (_, index) => across(52 + 27 * index)).join('');

const DRAWINGS: Record<Surface, (line: string) => ReactElement> = {
  // Stripes come first, since later shapes are painted over them. The centre spot sets its own
  // fill because the group has none.
  pitch: (line) => (
    <>
      <Area d={stripes(10)} fill="rgba(255,255,255,0.035)" />
      <Path d={BOUNDARY + HALFWAY + bothEnds(12, 50, 44, 80) + bothEnds(12, 72, 16, 36)} />
      <Circle {...CENTRE} r={26} />
      <Circle {...CENTRE} r={1.8} fill={line} stroke="none" />
    </>
  ),
  court: () => (
    <>
      <Area d={stripes(16)} fill="rgba(255,255,255,0.03)" />
      <Path d={BOUNDARY + HALFWAY + bothEnds(12, 60, 62, 60)} />
      <Path d="M12 30H48A84 84 0 0 1 48 150H12M308 30H272A84 84 0 0 0 272 150H308" />
      <Circle {...CENTRE} r={24} />
      <Circle cx={74} cy={90} r={20} />
      <Circle cx={246} cy={90} r={20} />
    </>
  ),
  rink: () => (
    <>
      <Rect x={12} y={12} width={296} height={156} rx={46} />
      <Path d={HALFWAY} stroke="rgba(255,90,90,0.4)" strokeWidth={2} />
      <Path d={across(112) + across(208)} stroke="rgba(110,170,255,0.45)" strokeWidth={2} />
      <Circle {...CENTRE} r={24} />
      <Circle cx={70} cy={50} r={16} />
      <Circle cx={70} cy={130} r={16} />
      <Circle cx={250} cy={50} r={16} />
      <Circle cx={250} cy={130} r={16} />
    </>
  ),
  // The net runs from 14 to 166, 4 beyond the outer box at each end.
  tennis: () => (
    <>
      <Path d={`${box(36, 18, 248, 144)}${box(36, 36, 248, 108)}M108 36V144M212 36V144M108 90H212`} />
      <Path d="M160 14V166" strokeWidth={2.2} />
    </>
  ),
  rugby: () => (
    <>
      <Area d={stripes(8)} fill="rgba(255,255,255,0.035)" />
      <Path d={box(24, 12, 272, 156) + HALFWAY} />
      <Path d={across(92) + across(228)} strokeDasharray="5 4" />
      <Path d="M16 74V106M16 90H24M304 74V106M304 90H296" />
    </>
  ),
  field: () => (
    <>
      <Area d={bothEnds(12, 12, 30, 156)} fill="rgba(0,0,0,0.18)" />
      <Path d={BOUNDARY + YARD_LINES} />
    </>
  ),
  generic: () => (
    <>
      <Circle {...CENTRE} r={34} />
      <Circle {...CENTRE} r={62} />
      <Circle {...CENTRE} r={92} />
    </>
  ),
};

/** The markings of a sport's field, in a box of `SURFACE_WIDTH` by `SURFACE_HEIGHT`. */
export function SurfaceLines({ surface, line }: { surface: Surface; line: string }) {
  return (
    <G fill="none" stroke={line} strokeWidth={1.3}>
      {DRAWINGS[surface](line)}
    </G>
  );
}

/**
 * Cancels the group's stroke, or each filled area would get an outline.
 */
function Area({ d, fill }: { d: string; fill: string }) {
  return <Path d={d} fill={fill} stroke="none" />;
}

function box(x: number, y: number, width: number, height: number): string {
  return `M${x} ${y}h${width}v${height}h${-width}Z`;
}

/** A box at the left end of the field, and its mirror at the right. */
function bothEnds(x: number, y: number, width: number, height: number): string {
  // The mirror starts at 320 − x − width: a box at 12, 44 wide, comes back at 264 and ends at 308.
  return box(x, y, width, height) + box(SURFACE_WIDTH - x - width, y, width, height);
}

/** A line from one touch line to the other. */
function across(x: number): string {
  return `M${x} 12V168`;
}

function stripes(bands: number): string {
  const width = SURFACE_WIDTH / bands;
  // Draws every other band and leaves the ground bare between. Ten bands are 32 wide, with boxes
  // at 0, 64, 128, 192 and 256. `bands` must be even: an odd count would lose its last box.
  return Array.from({ length: bands / 2 }, (_, index) =>
    box(2 * index * width, 0, width, SURFACE_HEIGHT),
  ).join('');
}
