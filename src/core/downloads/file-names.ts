import { hashString } from '@/core/base';

/** The time gives a title that is added again a file of its own. */
export function downloadFileName(itemId: string, now: number, extension: string): string {
  return `dl_${hashOf(itemId)}${now.toString(36)}.${extension}`;
}

export function artworkFileName(itemId: string): string {
  return `art_${hashOf(itemId)}.jpg`;
}

function hashOf(itemId: string): string {
  return hashString(itemId).toString(16).padStart(8, '0');
}
