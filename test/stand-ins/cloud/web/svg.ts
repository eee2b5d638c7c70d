/** The few shapes that the pictures are made of. `more` holds further attributes. */

export function rect(
  x: number,
  y: number,
  width: number,
  height: number,
  fill: string,
  radius = 0,
  more = '',
): string {
  // Values go into the markup as they are, so callers must pass text that is already valid in an
  // attribute.
  return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" ${more}/>`;
}

export function disc(x: number, y: number, radius: number, fill: string, opacity = 1): string {
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" opacity="${opacity}"/>`;
}

export function shape(path: string, fill: string, opacity = 1): string {
  return `<path d="${path}" fill="${fill}" opacity="${opacity}"/>`;
}

export function stroke(path: string, color: string, width: number, opacity = 1): string {
  const pen = `stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"`;
  // Without fill="none" SVG would fill the path in black.
  return `<path d="${path}" fill="none" ${pen} opacity="${opacity}"/>`;
}

/**
 * The scale applies first, so x and y themselves are not scaled: the point (-12, -52), placed at
 * (200, 254) with 0.9, lands at (189.2, 207.2). Line widths shrink along with the rest.
 */
export function placed(x: number, y: number, scale: number, ...parts: string[]): string {
  return `<g transform="translate(${x} ${y}) scale(${scale})">${parts.join('')}</g>`;
}

export function repeat(count: number, draw: (index: number) => string): string {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}

/** From top to bottom. Fill with `url(#id)`. */
export function gradient(id: string, ...colors: string[]): string {
  // Spaces the colours evenly: three get 0, 0.5 and 1. It takes at least two, as a single one
  // would divide 0 by 0.
  const stops = colors.map(
    (color, index) => `<stop offset="${index / (colors.length - 1)}" stop-color="${color}"/>`,
  );
  // These end points turn the gradient downwards; by default it would run from left to right.
  return `<linearGradient id="${id}" x2="0" y2="1">${stops.join('')}</linearGradient>`;
}

/** A halo that fades out towards its rim. */
export function glow(x: number, y: number, radius: number, color: string): string {
  // The id comes from the rounded centre, so two glows of one document must not share a centre.
  const id = `glow-${Math.round(x)}-${Math.round(y)}`;
  const stops = `<stop stop-color="${color}" stop-opacity=".75"/><stop offset="1" stop-color="${color}" stop-opacity="0"/>`;
  return `<radialGradient id="${id}">${stops}</radialGradient>${disc(x, y, radius, `url(#${id})`)}`;
}

export function hsl(hue: number, saturation: number, lightness: number): string {
  // Callers may add to a hue freely: 370 becomes 10.
  return `hsl(${Math.round(hue) % 360},${saturation}%,${lightness}%)`;
}

export function svgDocument(width: number, height: number, parts: readonly string[]): string {
  const size = `width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"`;
  // The namespace is needed for the picture to open as an image of its own.
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${parts.join('')}</svg>`;
}
