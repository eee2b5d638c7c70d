export type FormFactor = 'android';

/**
 * What a window's title bar adds to the top of the safe area.
 * @public
 */
export const WINDOW_CHROME_TOP = 0;

/** The browser returns the same value, since it stands in for the phone. */
export function detectFormFactor(): FormFactor {
  return 'android';
}
