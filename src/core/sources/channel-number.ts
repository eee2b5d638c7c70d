// From sixteen digits on, a number is no longer exact, and the database can't return it.
const TOO_LARGE = 1e15;

export function plausibleChannelNumber(number: number | null): number | null {
  return number !== null && Math.abs(number) < TOO_LARGE ? number : null;
}
