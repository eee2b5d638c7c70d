import type { FileWriter } from './download-adapters';

const WRITE_BYTES = 1_048_576;

/**
 * Gathers the network's small chunks into large writes. The phone's fetch has no back-pressure: with a write
 * for each chunk, what comes in faster than it is written would pile up in memory.
 */
export class GatheringWriter implements FileWriter {
  private readonly buffer = new Uint8Array(WRITE_BYTES);
  private length = 0;
  private hasBegun = false;

  constructor(private readonly file: FileWriter) {}

  async write(bytes: Uint8Array): Promise<void> {
    for (let start = 0; start < bytes.length; ) {
      const piece = bytes.subarray(start, start + WRITE_BYTES - this.length);
      this.buffer.set(piece, this.length);
      this.length += piece.length;
      start += piece.length;
      if (this.length === WRITE_BYTES) await this.flush();
    }
    // The first chunk doesn't wait: a file that can't be written shows at once.
    if (!this.hasBegun) await this.flush();
    this.hasBegun = true;
  }

  /** Writes what is left first. The file is closed even when that fails. */
  close(): Promise<void> {
    return this.flush().finally(() => this.file.close());
  }

  private async flush(): Promise<void> {
    // A copy, as the file may keep what it is given.
    const bytes = this.buffer.slice(0, this.length);
    this.length = 0;
    if (bytes.length > 0) await this.file.write(bytes);
  }
}
