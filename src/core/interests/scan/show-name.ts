import { collapseSpaces, fold } from '@/core/base';
import { takeBrackets, withoutMarks } from '@/core/clubs';

const MIN_HEAD_CHARS = 3;

const SUBTITLE_SEPARATOR = / [-–—|:] /;
const EPISODE_MARKER = /(?: ?[,\-–—] ?| )(?:[ée]pisode|[ée]p\.?|saison|n°|#) ?\d.*| S\d{1,2} ?E\d{1,3}\b.*/i;

export const TEAM_SPORTS =
  'football|foot|rugby|basket(?: ?ball)?|hand(?: ?ball)?|volley(?: ?ball)?|hockey(?: sur glace)?';

/** A title that begins with one of these alone says what the programme is only after it. */
const KINDS = [
  'films?|telefilms?|cinema|series?|documentaires?|magazines?|emissions?|concerts?|sports?',
  TEAM_SPORTS,
  'tennis|cyclisme|athletisme|natation|golf|boxe|ski(?: alpin)?',
];
export const KIND_ALONE = new RegExp(`^(?:${KINDS.join('|')})$`);

/** Tells shows apart: "Tennis : Wimbledon" isn't "Tennis : Roland-Garros". */
export function showKeyOf(title: string): string {
  const name = showNameOf(title);
  const key = fold(name);
  if (!KIND_ALONE.test(key)) return key;
  const [, ...subject] = wholeOf(title).split(SUBTITLE_SEPARATOR);
  return fold(`${name} ${showNameOf(subject.join(' : '))}`);
}

/** The title without its marks, its notes, its subtitle and its episode number. */
export function showNameOf(title: string): string {
  const whole = wholeOf(title);
  const headLength = whole.search(SUBTITLE_SEPARATOR);
  const name = headLength >= MIN_HEAD_CHARS ? whole.slice(0, headLength) : whole;
  return name.replace(EPISODE_MARKER, '').trim();
}

function wholeOf(title: string): string {
  return collapseSpaces(withoutMarks(takeBrackets(title).outside));
}
