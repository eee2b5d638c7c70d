import { Gunzip } from 'fflate';
import { IvroError } from '@/core/base';
import { PieceDecoder } from './piece-decoder';

const GZIP_SNIFF_BYTES = 3;
const HEAD_LENGTH = 4096;
const ROOT_TAG = /<tv\b/i;

// One compressed byte can expand to a thousand, so the inflater is fed a little at a time.
const PACKED_STEP_BYTES = 4096;
const SLICE_BYTES = 32_768;

// Guides expand to ten or twenty times their download; far beyond that it is an attack, or a server in a
// loop.
const MAX_GUIDE_BYTES = 2 ** 30;
const MAX_UNFOLD_RATIO = 200;
const RATIO_FREE_BYTES = 2 ** 25;

function isGzip(bytes: Uint8Array): boolean {
  return bytes.length >= GZIP_SNIFF_BYTES && bytes[0] === 0x1f && bytes[1] === 0x8b;
}

/** Turns a guide's download, plain or gzip, into slices of text. Fails with "epg-unavailable". */
export class GuideDecoder {
  private readonly text = new PieceDecoder();
  private unpack: ((bytes: Uint8Array, isLast: boolean) => Iterable<Uint8Array>) | null = null;
  private firstBytes: Uint8Array = new Uint8Array();
  /** Null once the text is known to be a guide. */
  private head: string | null = '';
  private receivedBytes = 0;
  private unfoldedBytes = 0;

  /** Lazy, so that the caller can yield between two slices and never holds more than one. */
  *push(bytes: Uint8Array, isLast = false): Generator<string> {
    this.receivedBytes += bytes.length;
    this.checkSize();
    for (const unfolded of this.unfold(bytes, isLast)) {
      this.unfoldedBytes += unfolded.length;
      this.checkSize();
      for (const slice of slicesOf(unfolded, SLICE_BYTES)) {
        yield this.checkHead(this.text.push(slice), false);
      }
    }
    if (isLast) yield this.checkHead(this.text.end(), true);
  }

  end(): Generator<string> {
    return this.push(new Uint8Array(), true);
  }

  private unfold(bytes: Uint8Array, isLast: boolean): Iterable<Uint8Array> {
    if (this.unpack) return this.unpack(bytes, isLast);
    const start = this.firstBytes.length > 0 ? Uint8Array.from([...this.firstBytes, ...bytes]) : bytes;
    if (start.length < GZIP_SNIFF_BYTES && !isLast) {
      this.firstBytes = start;
      return [];
    }
    this.unpack = isGzip(start) ? createGunzip() : (plain) => [plain];
    return this.unpack(start, isLast);
  }

  private checkSize(): void {
    const ceiling = Math.min(MAX_GUIDE_BYTES, RATIO_FREE_BYTES + this.receivedBytes * MAX_UNFOLD_RATIO);
    if (Math.max(this.receivedBytes, this.unfoldedBytes) > ceiling) {
      throw new IvroError('epg-unavailable', 'Guide too large');
    }
  }

  /** Holds the first text back until there is enough of it to tell a guide from an error page. */
  private checkHead(text: string, isLast: boolean): string {
    if (this.head === null) return text;
    const head = this.head + text;
    if (head.length < HEAD_LENGTH && !isLast) {
      this.head = head;
      return '';
    }
    if (!ROOT_TAG.test(head.slice(0, HEAD_LENGTH)))
      throw new IvroError('epg-unavailable', 'Not an XMLTV document');
    this.head = null;
    return head;
  }
}

function createGunzip(): (bytes: Uint8Array, isLast: boolean) => Generator<Uint8Array> {
  const output: Uint8Array[] = [];
  const gunzip = new Gunzip((unfolded) => output.push(unfolded));
  const inflate = (packed: Uint8Array, isLast: boolean) => {
    try {
      gunzip.push(packed, isLast);
    } catch (error) {
      throw new IvroError('epg-unavailable', 'Corrupted gzip guide', error);
    }
    return output.splice(0);
  };
  return function* (bytes, isLast) {
    for (const packed of slicesOf(bytes, PACKED_STEP_BYTES)) yield* inflate(packed, false);
    if (isLast) yield* inflate(new Uint8Array(), true);
  };
}

function* slicesOf(bytes: Uint8Array, size: number): Generator<Uint8Array> {
  for (let from = 0; from < bytes.length; from += size) yield bytes.subarray(from, from + size);
}
