const FNV_OFFSET_BASIS = 0x811c9dc5;
const FNV_PRIME = 0x01000193;

/** The time gives a title that is added again a file of its own. */
export function downloadFileName(itemId: string, now: number, extension: string): string {
  return `dl_${fnv1a(itemId)}${now.toString(36)}.${extension}`;
}

export function artworkFileName(itemId: string): string {
  return `art_${fnv1a(itemId)}.jpg`;
}

function fnv1a(text: string): string {
  let hash = FNV_OFFSET_BASIS;
  for (let index = 0; index < text.length; index++)
    hash = Math.imul(hash ^ text.charCodeAt(index), FNV_PRIME);
  return (hash >>> 0).toString(16).padStart(8, '0');
}
