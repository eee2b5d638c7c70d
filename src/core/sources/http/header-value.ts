/** A line break would start a header of the playlist's choosing, and Android refuses non-ASCII values. */
export function toHeaderValue(text: string): string | null {
  return text.replace(/[^ -~]/g, '').trim() || null;
}
