import { concatBytes } from '@/core/sources/http/byte-stream';
import { decodeText } from '@/core/sources/http/decode-text';
import { MAX_LINE_LENGTH } from './m3u-parser';

const LINE_FEED = 0x0a;

/**
 * Turns a playlist's bytes into text: UTF-8, or Windows-1252 for a line that is not valid UTF-8. Deciding
 * by line needs no look ahead, and suits playlists pasted together from files of both encodings.
 */
export class PlaylistDecoder {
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
    return decodeText(bytes, '\n');
  }
}
