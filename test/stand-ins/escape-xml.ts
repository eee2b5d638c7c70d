/**
 * Escapes ampersands before angle brackets, whose replacement itself contains an ampersand.
 */
export function escapeXml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
}
