const REPLACEMENT_CHARACTER = '\ufffd';
const REPLACEMENT_CHARACTERS = /\ufffd/g;
// Without the rare letters that "É" and a no-break space, written in Windows-1252, read as together.
const READ_BEYOND_ASCII = /[^\0-\x7f\u0180-\u02ff\ufffd]/g;

// Bytes 0x80 to 0x9f; every other byte of Windows-1252 is its own code point.
const WINDOWS_1252_EXTRAS = '€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ';
const ARGUMENTS_PER_CALL = 4096;

const utf8 = new TextDecoder();

/**
 * Turns bytes into text: UTF-8, or Windows-1252 for a part that is not valid UTF-8. Parts end at each
 * `separator`, an ASCII character, as lists and guides are pasted together from files of both encodings.
 */
export function decodeText(bytes: Uint8Array, separator: string): string {
  const text = utf8.decode(bytes);
  if (!text.includes(REPLACEMENT_CHARACTER)) return text;
  let start = 0;
  const parts = text.split(separator).map((part) => {
    const end = bytes.indexOf(separator.charCodeAt(0), start);
    const partBytes = bytes.subarray(start, end < 0 ? bytes.length : end);
    start = end + 1;
    return part.includes(REPLACEMENT_CHARACTER) && !isDamagedUtf8(part, partBytes)
      ? decodeWindows1252(partBytes)
      : part;
  });
  return parts.join(separator);
}

/** True for a text that was cut within a character, or damaged before it was written as valid UTF-8. */
function isDamagedUtf8(text: string, bytes: Uint8Array): boolean {
  const readCount = text.match(READ_BEYOND_ASCII)?.length ?? 0;
  const lostCount = text.match(REPLACEMENT_CHARACTERS)?.length ?? 0;
  return readCount >= lostCount || spellsReplacementCharacter(bytes);
}

function spellsReplacementCharacter(bytes: Uint8Array): boolean {
  for (let at = bytes.indexOf(0xef); at >= 0; at = bytes.indexOf(0xef, at + 1)) {
    if (bytes[at + 1] === 0xbf && bytes[at + 2] === 0xbd) return true;
  }
  return false;
}

function decodeWindows1252(bytes: Uint8Array): string {
  let text = '';
  for (let start = 0; start < bytes.length; start += ARGUMENTS_PER_CALL) {
    text += Reflect.apply(String.fromCharCode, null, bytes.subarray(start, start + ARGUMENTS_PER_CALL));
  }
  return text.replace(/[\u0080-\u009f]/g, (extra) => WINDOWS_1252_EXTRAS.charAt(extra.charCodeAt(0) - 0x80));
}
