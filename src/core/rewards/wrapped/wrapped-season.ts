const JANUARY = 0;
const DECEMBER = 11;

/** The year to review: in January, still the one that has just ended. */
export function wrappedYear(time: number): number {
  const date = new Date(time);
  return date.getMonth() === JANUARY ? date.getFullYear() - 1 : date.getFullYear();
}

export function isWrappedSeason(time: number): boolean {
  const month = new Date(time).getMonth();
  return month === DECEMBER || month === JANUARY;
}
