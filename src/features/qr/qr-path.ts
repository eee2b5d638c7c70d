import { encode } from 'uqr';

/** The light margin that scanners need, in modules. */
const QUIET_ZONE = 4;

export type QrDrawing = { size: number; d: string };

/** One path for the whole code, a rectangle for each run of dark modules. */
export function qrPath(text: string): QrDrawing {
  const { data: rows } = encode(text, { ecc: 'M', border: 0 });
  const pieces = rows.flatMap((row, y) =>
    [...row.map(Number).join('').matchAll(/1+/g)].map(
      ({ 0: run, index: x }) => `M${x + QUIET_ZONE} ${y + QUIET_ZONE}h${run.length}v1h-${run.length}z`,
    ),
  );
  return { size: rows.length + 2 * QUIET_ZONE, d: pieces.join('') };
}
