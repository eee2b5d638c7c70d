/*
 * Returns the props as they came; in the browser, `host-press.web.ts` takes its place.
 */
import type { PressTargetProps } from './PressTarget';

export function hostPressProps(props: PressTargetProps): PressTargetProps {
  return props;
}
