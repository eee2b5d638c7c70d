import { collapseSpaces } from '@/core/base';
import { takeBrackets } from '@/core/clubs';

const MIN_HEAD_CHARS = 3;

const SUBTITLE_SEPARATOR = / [-–—|:] /;
const EPISODE_MARKER = /(?: ?[,\-–—] ?| )(?:[ée]pisode|[ée]p\.?|saison|n°|#) ?\d.*| S\d{1,2} ?E\d{1,3}\b.*/i;

/** The title without its notes, its subtitle and its episode number. */
export function showNameOf(title: string): string {
  const whole = collapseSpaces(takeBrackets(title).outside);
  const headLength = whole.search(SUBTITLE_SEPARATOR);
  const name = headLength >= MIN_HEAD_CHARS ? whole.slice(0, headLength) : whole;
  return name.replace(EPISODE_MARKER, '').trim();
}
