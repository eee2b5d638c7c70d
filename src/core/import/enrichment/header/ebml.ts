const MAX_VINT_BYTES = 8;
const TEXT_DECODER = new TextDecoder();

/** Where an element's data lies. `end` is infinite when the file doesn't tell the size. */
export type Element = { id: number; start: number; end: number };

type Vint = { value: number; length: number; unknown: boolean };

/** The element that begins at `position`; null when its id and size don't fit before `limit`. */
export function readElement(bytes: Uint8Array, position: number, limit: number): Element | null {
  const id = readVint(bytes, position, limit, true);
  const size = id && readVint(bytes, position + id.length, limit, false);
  if (!size) return null;
  const start = position + id.length + size.length;
  return { id: id.value, start, end: size.unknown ? Number.POSITIVE_INFINITY : start + size.value };
}

/**
 * The elements that follow each other from `start`, up to an unreadable one. The last may end past
 * `limit`; the caller decides what such an element is worth.
 */
export function* elementsBetween(bytes: Uint8Array, start: number, limit: number): Generator<Element> {
  let element = readElement(bytes, start, limit);
  while (element) {
    yield element;
    element = readElement(bytes, element.end, limit);
  }
}

export function readUnsigned(bytes: Uint8Array, { start, end }: Element): number {
  return appendBytes(0, bytes.subarray(start, end));
}

/** Without the NUL bytes that may pad it. */
export function readText(bytes: Uint8Array, { start, end }: Element): string {
  let textEnd = end;
  while (textEnd > start && bytes[textEnd - 1] === 0) textEnd--;
  return TEXT_DECODER.decode(bytes.subarray(start, textEnd));
}

/** The first set bit marks the length. Ids keep that marker, sizes don't. */
function readVint(bytes: Uint8Array, position: number, limit: number, keepsMarker: boolean): Vint | null {
  const first = position < limit ? bytes[position] : undefined;
  if (!first) return null;
  const length = Math.clz32(first) - (32 - MAX_VINT_BYTES) + 1;
  if (position + length > limit) return null;

  const valueBits = 0xff >> length;
  const rest = bytes.subarray(position + 1, position + length);
  return {
    value: appendBytes(keepsMarker ? first : first & valueBits, rest),
    length,
    unknown: !keepsMarker && (first & valueBits) === valueBits && rest.every((byte) => byte === 0xff),
  };
}

function appendBytes(value: number, bytes: Uint8Array): number {
  return bytes.reduce((sum, byte) => sum * 256 + byte, value);
}
