import { File, type FileHandle, FileMode, Paths } from 'expo-file-system';
import { concatBytes } from '@/core/sources';

const MAX_BYTES_IN_MEMORY = 4_194_304;
const READ_BYTES = 262_144;

/** Within the cache folder. A run that is killed leaves there what it hasn't read. */
export const UNREAD_FOLDER = 'unread';

/**
 * Android's fetch delivers a body as fast as it comes, and can't be slowed down. When the reader falls behind
 * by more than a few megabytes, what waits goes through a file in the cache folder.
 */
export function bufferBody(
  source: ReadableStream<Uint8Array>,
  signal: AbortSignal,
): ReadableStream<Uint8Array> {
  const buffer = new BodyBuffer(source.getReader());
  // Once all has come, fetch no longer listens to the signal, but much may still wait here.
  signal.addEventListener('abort', () => buffer.fail(new Error('The request was aborted')));
  return new ReadableStream<Uint8Array>(
    {
      async pull(controller) {
        const chunk = await buffer.next();
        if (chunk) controller.enqueue(chunk);
        else controller.close();
      },
      cancel: (reason) => buffer.cancel(reason),
    },
    { highWaterMark: 0 },
  );
}

class BodyBuffer {
  /** The newest bytes. Those in the file are older. */
  private chunks: Uint8Array[] = [];
  private byteCount = 0;
  private file: UnreadFile | null = null;
  private writing: Promise<void> | null = null;
  private isDiskFull = false;
  private filling: Promise<void> | null = null;
  private end: 'complete' | { error: unknown } | null = null;
  private wakeReader = () => {};

  constructor(private readonly source: ReadableStreamDefaultReader<Uint8Array>) {}

  /** Null at the end of the body. */
  async next(): Promise<Uint8Array | null> {
    this.filling ??= this.fill();
    for (;;) {
      while (this.writing) await this.writing;
      if (this.end && this.end !== 'complete') {
        this.removeFile();
        throw this.end.error;
      }
      if (this.file && this.file.unreadBytes > 0) return this.file.read();
      this.removeFile();
      if (this.chunks.length > 0) return this.takeChunks();
      if (this.end) return null;
      await new Promise<void>((resolve) => {
        this.wakeReader = resolve;
      });
    }
  }

  fail(error: Error): void {
    this.end = { error };
    this.wakeReader();
  }

  async cancel(reason: unknown): Promise<void> {
    try {
      await this.source.cancel(reason);
    } finally {
      await this.writing;
      this.removeFile();
    }
  }

  private async fill(): Promise<void> {
    try {
      for (let { value } = await this.source.read(); value; { value } = await this.source.read()) {
        this.chunks.push(value);
        this.byteCount += value.length;
        if (this.byteCount > MAX_BYTES_IN_MEMORY && !this.isDiskFull) {
          this.writing = this.moveToFile();
          await this.writing;
          this.writing = null;
        }
        this.wakeReader();
      }
      this.end ??= 'complete';
    } catch (error) {
      this.end = { error };
    }
    this.wakeReader();
  }

  /** On a full disk, everything stays in memory. */
  private async moveToFile(): Promise<void> {
    const bytes = this.takeChunks();
    try {
      this.file ??= new UnreadFile();
      await this.file.write(bytes);
    } catch {
      this.isDiskFull = true;
      this.chunks = [bytes];
    }
  }

  /** All at once: the network's chunks are small, and each read costs the reader a timer. */
  private takeChunks(): Uint8Array<ArrayBuffer> {
    const bytes = concatBytes(this.chunks);
    this.chunks = [];
    this.byteCount = 0;
    return bytes;
  }

  private removeFile(): void {
    this.file?.remove();
    this.file = null;
  }
}

class UnreadFile {
  unreadBytes = 0;
  private readonly file = new File(Paths.cache, UNREAD_FOLDER, crypto.randomUUID());
  private readonly writer: FileHandle;
  // Opened at once, as Android may empty the cache folder at any time: an open file stays readable.
  private readonly reader: FileHandle;

  constructor() {
    this.file.create({ intermediates: true });
    this.writer = this.file.open(FileMode.Append);
    this.reader = this.file.open(FileMode.ReadOnly);
  }

  async write(bytes: Uint8Array<ArrayBuffer>): Promise<void> {
    await this.writer.writeBytes(bytes);
    this.unreadBytes += bytes.length;
  }

  async read(): Promise<Uint8Array> {
    // A write that failed halfway may have left more bytes than those that count.
    const chunk = await this.reader.readBytes(Math.min(READ_BYTES, this.unreadBytes));
    this.unreadBytes -= chunk.length;
    return chunk;
  }

  remove(): void {
    this.writer.close();
    this.reader.close();
    if (this.file.exists) this.file.delete();
  }
}
