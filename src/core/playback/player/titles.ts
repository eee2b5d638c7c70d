import { twoDigits } from '@/core/base';
import { splitDuration } from './duration';

const WEB_ADDRESS = /^https?:\/\//i;
const HOST_NAME = /^(?:[\w-]+\.)+[a-z]{2,}(?::\d{2,5})?(?:\/\S*)?$/i;
const PORT_OR_PATH = /[:/]/;

/** A title without the addresses and host names that sources leave in it. */
function canonicalPlaybackTitle(title: string): string {
  return partsOf(title)
    .filter((part) => !WEB_ADDRESS.test(part) && !HOST_NAME.test(part))
    .join(' · ');
}

/** The first text that survives cleaning, else the first that only looks like a host name ("Mr.Robot"). */
export function shownTitle(...texts: (string | null | undefined)[]): string {
  const given = texts.map((text) => text ?? '');
  return given.map(canonicalPlaybackTitle).find(Boolean) ?? given.find(isPlainText) ?? '';
}

export function formatMediaTime(ms: number): string {
  const { hours, minutes, seconds } = splitDuration(ms);
  const withinHour = `${twoDigits(minutes)}:${twoDigits(seconds)}`;
  return hours > 0 ? `${hours}:${withinHour}` : withinHour;
}

function isPlainText(text: string): boolean {
  const parts = partsOf(text);
  return parts.length > 0 && !parts.some((part) => PORT_OR_PATH.test(part));
}

function partsOf(title: string): string[] {
  return title
    .split('·')
    .map((part) => part.trim())
    .filter(Boolean);
}
