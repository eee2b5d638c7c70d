/** The size of the single page that reloads everything a scrolled list has loaded. */
export function loadedSize(loaded: number, pageSize: number): number {
  return Math.max(loaded, pageSize);
}
