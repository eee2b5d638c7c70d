/** The curve of `values` in a box, its stroke kept inside; null when there is nothing to draw. */
export function sparkPath(
  values: readonly number[],
  width: number,
  height: number,
  strokeWidth = 0,
): string | null {
  const inner = height - 2 * strokeWidth;
  if (values.length < 2 || width <= 0 || inner <= 0) return null;
  const min = Math.min(...values);
  const range = Math.max(...values) - min;
  const step = width / (values.length - 1);
  return values
    .map((value, index) => {
      const y = range === 0 ? height / 2 : strokeWidth + (1 - (value - min) / range) * inner;
      return `${index === 0 ? 'M' : 'L'}${hundredths(index * step)},${hundredths(y)}`;
    })
    .join(' ');
}

function hundredths(value: number): number {
  return Math.round(value * 100) / 100;
}
