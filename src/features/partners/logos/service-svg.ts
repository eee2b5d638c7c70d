/**
 * Builds the partner drawings as SVG text when the module loads, under the keys that the catalogue
 * gives in `mark` and `word`. One helper wraps shapes in a root with a viewBox, the other turns a
 * path into unfilled strokes. ServiceLogos looks the text up and passes it through prepareSvg
 * before rendering.
 */
const drawing = (width: number, height: number, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${shapes}</svg>`;

// Letters are strokes, so that they look the same whatever fonts the phone has.
const letters = (color: string, weight: number, path: string, ends: 'round' | 'square') =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${weight}" stroke-linecap="${ends}"` +
  ` stroke-linejoin="${ends === 'round' ? 'round' : 'bevel'}"/>`;

/**
 * One path shared by Prime's mark and word. It has no colour, weight or position of its own, so
 * the mark can shift it and draw it in white while the word draws it in blue.
 */
const PRIME =
  'M3 9V25M3 14.5a5.5 5.5 0 1 0 11 0a5.5 5.5 0 1 0-11 0M20 9V20M20 14q1-5 6-5M31 9V20M31 3.4v.1' +
  'M37 9V20M37 13a4 4 0 0 1 8 0V20M45 13a4 4 0 0 1 8 0V20M59 14.5H70a5.5 5.5 0 1 0-1.8 4.1';

/**
 * prepareSvg edits these texts by pattern, so black that has to be swapped must be written
 * `#000000`, not `#000`.
 */
export const SERVICE_SVG: Readonly<Record<string, string>> = {
  'netflix.svg': drawing(
    22,
    40,
    '<defs><linearGradient id="leg" x1="0" y1="0" x2="0" y2="1">' +
      '<stop offset="0" stop-color="#B8070F"/><stop offset="1" stop-color="#83050B"/></linearGradient></defs>' +
      '<path d="M0 0h7v40H0zM15 0h7v40h-7z" fill="url(#leg)"/><path d="M0 0h7l15 40h-7z" fill="#E50914"/>',
  ),
  'netflix-wordmark.svg': drawing(
    104,
    28,
    letters(
      '#E50914',
      3.6,
      'M2 25V3M3 4L12 24M13 3V25M29 3h-8M21 3V25M21 25h8M21 14h6M35 3H47M41 3V25' +
        'M53 3V25M53 3h8M53 14h6M67 3V25M67 25h8M82 3V25M90 4L101 24M101 4L90 24',
      'square',
    ),
  ),
  'prime-video-mark.svg': drawing(
    96,
    96,
    `<path d="M0 0h96v96H0z" fill="#0779FF"/><g transform="translate(11.5 34)">${letters('#ffffff', 3.6, PRIME, 'round')}</g>`,
  ),
  'prime-video.svg': drawing(
    90,
    28,
    `${letters('#2E93FF', 3, PRIME, 'round')}<path d="M77 8l12 6.5-12 6.5z" fill="#2E93FF"/>`,
  ),
  'canal-plus.svg': drawing(
    144,
    36,
    letters(
      '#000000',
      5,
      'M22 9.5a11.5 11.5 0 1 0 0 17M30 29L40 6L50 29M35 23H45M59 30V6M60 7L75 29M76 6V30' +
        'M85 29L95 6L105 29M90 23h10M114 6V30M114 30h11M127 16h14M134 9V23',
      'square',
    ),
  ),
};
