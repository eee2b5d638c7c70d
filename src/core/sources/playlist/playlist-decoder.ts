import { concatBytes } from '@/core/sources/http/byte-stream';
import { MAX_LINE_LENGTH } from './m3u-parser';

const LINE_FEED = 0x0a;
const REPLACEMENT_CHARACTER = '\ufffd';

// Bytes 0x80 to 0x9f; every other byte of Windows-1252 is its own code point.
const WINDOWS_1252_EXTRAS = '€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ';
const ARGUMENTS_PER_CALL = 4096;

/**
 * Turns a playlist's bytes into text: UTF-8, or Windows-1252 for a line that is not valid UTF-8. Deciding
 * by line needs no look ahead, and suits playlists pasted together from files of both encodings.
 */
export class PlaylistDecoder {
  private readonly utf8 = new TextDecoder();
  private unfinished: Uint8Array[] = [];
  private unfinishedLength = 0;

  /** The text of the lines that these bytes complete. */
  push(bytes: Uint8Array): string {
    const linesEnd = bytes.lastIndexOf(LINE_FEED) + 1;
    const isEndless = linesEnd === 0 && this.unfinishedLength > MAX_LINE_LENGTH;
    const text = linesEnd > 0 || isEndless ? this.flush(bytes.subarray(0, linesEnd)) : '';
    this.unfinished.push(bytes.slice(linesEnd));
    this.unfinishedLength += bytes.length - linesEnd;
    return text;
  }

  end(): string {
    return this.flush(new Uint8Array());
  }

  private flush(rest: Uint8Array): string {
    const bytes = concatBytes([...this.unfinished, rest]);
    this.unfinished = [];
    this.unfinishedLength = 0;
    const text = this.utf8.decode(bytes);
    return text.includes(REPLACEMENT_CHARACTER) ? mendLines(text, bytes) : text;
  }
}

function mendLines(text: string, bytes: Uint8Array): string {
  let start = 0;
  const lines = text.split('\n').map((line) => {
    const lineFeed = bytes.indexOf(LINE_FEED, start);
    const lineBytes = bytes.subarray(start, lineFeed < 0 ? bytes.length : lineFeed);
    start = lineFeed + 1;
    const isInvalid = line.includes(REPLACEMENT_CHARACTER) && !spellsReplacementCharacter(lineBytes);
    return isInvalid ? decodeWindows1252(lineBytes) : line;
  });
  return lines.join('\n');
}

/** True for a name that was damaged before it was written, as valid UTF-8, into the playlist. */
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
