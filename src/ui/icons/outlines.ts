/**
 * Builds SVG path strings that each start with an absolute move, so they can be joined end to end.
 * `rect` limits its corner radius to half the shorter side, which keeps the straight edges from
 * turning negative.
 */
export function rect(x: number, y: number, width: number, height: number, cornerRadius: number): string {
  const r = Math.min(cornerRadius, width / 2, height / 2);
  const across = width - 2 * r;
  const down = height - 2 * r;
  const corner = `a${r} ${r} 0 0 1`;
  return (
    `M${x + r} ${y}h${across}${corner} ${r} ${r}v${down}${corner} ${-r} ${r}` +
    `h${-across}${corner} ${-r} ${-r}v${-down}${corner} ${r} ${-r}z`
  );
}

/**
 * Two half circles, since an arc that ends where it starts draws nothing.
 */
export function circle(x: number, y: number, r: number): string {
  return `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`;
}

/** A line so short that only its round ends show. */
export function dot(x: number, y: number): string {
  return `M${x} ${y}h.01`;
}
