import type { KeyboardEvent } from 'react';
import type { PressTargetProps } from './PressTarget';

// The web pressable handles the space bar on buttons only, and leaves Enter on a link to the browser, which
// only follows real ones.
const MISSING_KEYS = new Map([
  ['switch', [' ']],
  ['checkbox', [' ']],
  ['radio', [' ']],
  ['tab', [' ']],
  ['link', [' ', 'Enter']],
]);

export function hostPressProps(props: PressTargetProps): PressTargetProps {
  const role = props.role ?? props.accessibilityRole;
  // ARIA has no selected state for a button, only a pressed one.
  if (role === 'button') {
    const { 'aria-selected': selected, ...button } = props;
    return Object.assign(button, { 'aria-pressed': selected });
  }
  // Nor a selected menu item, only the current one.
  if (role === 'menuitem') {
    const { 'aria-selected': selected, ...item } = props;
    return Object.assign(item, { 'aria-current': selected });
  }
  const keys = role && MISSING_KEYS.get(role);
  return keys
    ? Object.assign({ onKeyDown: (event: KeyboardEvent<HTMLElement>) => clickOn(keys, event) }, props)
    : props;
}

function clickOn(keys: readonly string[], event: KeyboardEvent<HTMLElement>): void {
  if (!keys.includes(event.key) || event.target !== event.currentTarget) return;
  event.preventDefault();
  if (!event.repeat) event.currentTarget.click();
}
