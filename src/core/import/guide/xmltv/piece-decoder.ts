import { concatBytes, decodeText } from '@/core/sources';

const OPENING_MARK = '<';
const MAX_HELD_BYTES = 32_768;

/**
 * Decodes a guide that comes in pieces. What follows the last tag waits for the next piece: a guide may be a
 * single line, so its texts are what is judged as a whole.
 */
export class PieceDecoder {
  private held: Uint8Array = new Uint8Array();

  push(bytes: Uint8Array): string {
    const all = concatBytes([this.held, bytes]);
    const end = endOfWholeTexts(all);
    this.held = all.subarray(end);
    return decodeText(all.subarray(0, end), OPENING_MARK);
  }

  end(): string {
    const text = decodeText(this.held, OPENING_MARK);
    this.held = new Uint8Array();
    return text;
  }
}

function endOfWholeTexts(bytes: Uint8Array): number {
  const lastTag = bytes.lastIndexOf(OPENING_MARK.charCodeAt(0));
  if (bytes.length - lastTag <= MAX_HELD_BYTES) return Math.max(lastTag, 0);
  let end = bytes.length - 1;
  while (end > 0 && continuesCharacter(bytes[end])) end--;
  return end || bytes.length;
}

function continuesCharacter(byte = 0): boolean {
  return (byte & 0xc0) === 0x80;
}
