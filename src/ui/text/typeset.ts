import type { ReactNode } from 'react';
import { NARROW_NO_BREAK_SPACE, NO_BREAK_SPACE } from '@/core/base';

/** The same text with the spaces of French punctuation made unbreakable, so that no line starts with "»" or "·". */
export function typeset(children: ReactNode): ReactNode {
  if (typeof children === 'string') return tieSpaces(children);
  return Array.isArray(children) ? children.map(typeset) : children;
}

function tieSpaces(text: string): string {
  return text.replace(/(?<=«) | (?=[»%])/g, NARROW_NO_BREAK_SPACE).replace(/ (?=[;:!?·›])/g, NO_BREAK_SPACE);
}
