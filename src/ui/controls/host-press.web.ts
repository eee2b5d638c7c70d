import type { KeyboardEvent } from 'react';
import type { PressTargetProps } from './PressTarget';

const SPACE_ROLES = new Set(['switch', 'checkbox', 'radio', 'tab']);

export function hostPressProps(props: PressTargetProps): PressTargetProps {
  const role = props.role ?? props.accessibilityRole;
  // A browser knows no selected button, only a pressed one.
  if (role === 'button') {
    const { 'aria-selected': selected, ...button } = props;
    return Object.assign(button, { 'aria-pressed': selected });
  }
  return role && SPACE_ROLES.has(role) ? Object.assign({ onKeyDown: clickOnSpace }, props) : props;
}

// The web pressable answers the space bar on buttons only.
function clickOnSpace(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== ' ' || event.target !== event.currentTarget) return;
  event.preventDefault();
  if (!event.repeat) event.currentTarget.click();
}
