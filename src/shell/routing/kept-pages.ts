const MOST_PAGES = 5;

/** The pages to keep mounted: the last ones shown, newest first. Returns `shown` itself while nothing changes. */
export function keptPages(
  shown: readonly string[],
  open: readonly string[],
  front: string | undefined,
): readonly string[] {
  const newestFirst = front === undefined ? shown : [front, ...shown.filter((page) => page !== front)];
  const kept = newestFirst.filter((page) => open.includes(page)).slice(0, MOST_PAGES);
  return kept.join() === shown.join() ? shown : kept;
}
