import { forEachChunk } from '@/core/sources';

/**
 * A picked playlist holds credentials, so its copy is deleted as soon as it is read or discarded: it can be
 * read once, in one of the two ways.
 */
export type PlaylistFile = {
  name: string;
  /** The whole content, as UTF-8. */
  read(): Promise<string>;
  stream(): ReadableStream<Uint8Array>;
  /** For a file that will not be read. Harmless once reading has begun. */
  discard(): void;
};

export type PickedCopy = {
  /** Null at the end of the file. */
  readChunk(): Promise<Uint8Array | null>;
  remove(): void | Promise<void>;
};

export function toPlaylistFile(name: string, copy: PickedCopy): PlaylistFile {
  let isTaken = false;

  function stream(): ReadableStream<Uint8Array> {
    if (isTaken) throw new Error('The picked file was already read or given up');
    isTaken = true;
    return new ReadableStream<Uint8Array>(
      {
        async pull(controller) {
          let chunk: Uint8Array | null = null;
          try {
            chunk = await copy.readChunk();
          } finally {
            if (!chunk) await copy.remove();
          }
          if (chunk) controller.enqueue(chunk);
          else controller.close();
        },
        cancel: copy.remove,
      },
      { highWaterMark: 0 },
    );
  }

  return {
    name,
    stream,
    async read() {
      const decoder = new TextDecoder();
      let text = '';
      await forEachChunk(stream(), (chunk) => {
        text += decoder.decode(chunk, { stream: true });
      });
      return text + decoder.decode();
    },
    discard() {
      if (!isTaken) void copy.remove();
      isTaken = true;
    },
  };
}
