/**
 * Shrinks a base size as the name gets longer, counting code points rather than UTF-16 units: 5
 * letters at base 50 give 41.
 */
export function wordMarkSize(name: string, base: number): number {
  return Math.round(base * shareFor([...name].length));
}

function shareFor(length: number): number {
  if (length <= 3) return 1.1;
  if (length <= 6) return 0.82;
  return length <= 9 ? 0.62 : 0.52;
}
