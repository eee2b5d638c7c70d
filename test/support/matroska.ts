const UNKNOWN_SIZE = [0xff];

type Content = string | number[] | Uint8Array;

/** An EBML element. `size` replaces its true size, as raw bytes. */
export function element(id: number, children: Content[] = [], size?: number[]): Buffer {
  const data = Buffer.concat(children.map((child) => Buffer.from(child as string)));
  const trueSize = Buffer.alloc(4);
  trueSize.writeUInt32BE(0x1000_0000 + data.length);
  return Buffer.concat([Buffer.from(id.toString(16), 'hex'), size ? Buffer.from(size) : trueSize, data]);
}

export const EBML_HEADER = element(0x1a45dfa3, [element(0x4282, ['matroska'])]);

export const language = (tag: string) => element(0x22b59c, [tag]);
export const track = (type: number, ...fields: Buffer[]) =>
  element(0xae, [element(0x83, [[type]]), ...fields]);
export const tracks = (...entries: Buffer[]) => element(0x1654ae6b, entries);
export const padding = (byteCount: number) => element(0xec, [Buffer.alloc(byteCount)]);

/** A file whose segment goes on, as that of any film does past its first bytes. */
export function matroska(...children: Buffer[]): Buffer {
  return Buffer.concat([EBML_HEADER, element(0x18538067, children, UNKNOWN_SIZE)]);
}

/** A file with one audio track for each three-letter tag. */
export function fileSpeaking(...tags: string[]): Buffer {
  return matroska(tracks(track(1), ...tags.map((tag) => track(2, language(tag)))));
}
