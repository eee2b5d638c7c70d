const NOT_BASE64 = /[^A-Za-z0-9+/]/;
const PADDING = /={1,2}$/;
// Far below the number of arguments that one call may take.
const BYTES_PER_CALL = 8192;

export function randomBytes(count: number): Uint8Array<ArrayBuffer> {
  return crypto.getRandomValues(new Uint8Array(count));
}

export function toUtf8(text: string): Uint8Array<ArrayBuffer> {
  return new TextEncoder().encode(text);
}

export function fromUtf8(bytes: Uint8Array): string {
  return new TextDecoder().decode(bytes);
}

export function toBase64(bytes: Uint8Array): string {
  let binary = '';
  for (let start = 0; start < bytes.length; start += BYTES_PER_CALL) {
    binary += String.fromCharCode(...bytes.subarray(start, start + BYTES_PER_CALL));
  }
  return btoa(binary);
}

/** null unless the text is padded Base64 in the standard alphabet, without white space. */
export function fromBase64(text: string): Uint8Array | null {
  if (text.length % 4 !== 0 || NOT_BASE64.test(text.replace(PADDING, ''))) return null;
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let index = 0; index < bytes.length; index++) bytes[index] = binary.charCodeAt(index);
  return bytes;
}
