/*
 * Feeds a playlist to a `SnapshotBuilder` piece by piece, from text already in memory or from a
 * byte stream, and reports progress after each piece. The builder may throw during a push, which
 * ends the reading early; otherwise `finish` makes the snapshot.
 */
import type { IvroError } from '@/core/base';
import { forEachChunk } from '@/core/sources/http/byte-stream';
import type { OnProviderProgress, Snapshot } from '@/core/sources/snapshot';
import { PlaylistDecoder } from './playlist-decoder';
import { SnapshotBuilder, type SnapshotOptions } from './snapshot-builder';

const SLICE_LENGTH = 262_144;

export type PlaylistOptions = SnapshotOptions & { onProgress?: OnProviderProgress };

type StreamOptions = PlaylistOptions & {
  expectedBytes?: number | null;
  toReadFailure: (error: unknown) => IvroError | Promise<IvroError>;
  /** What a stream of nothing but white space means, when it is more than "not a playlist". */
  toBlankFailure?: () => IvroError;
};

export async function playlistToSnapshot(text: string, options: PlaylistOptions = {}): Promise<Snapshot> {
  const builder = new SnapshotBuilder(options);
  // A text of 600,000 characters is pushed up to 262,144, then 524,288, then 600,000. Slices may
  // cut a line in two. Empty text skips the loop and is refused by `finish`.
  for (let start = 0; start < text.length; start += SLICE_LENGTH) {
    const done = Math.min(start + SLICE_LENGTH, text.length);
    await builder.push(text.slice(start, done));
    options.onProgress?.({ stage: 'parse', done, total: text.length });
  }
  return builder.finish();
}

/** Parses while the bytes come in; progress is counted in bytes. */
export async function streamToSnapshot(
  stream: ReadableStream<Uint8Array> | null,
  options: StreamOptions,
): Promise<Snapshot> {
  const { onProgress, expectedBytes, toReadFailure, toBlankFailure } = options;
  const builder = new SnapshotBuilder(options);
  const decoder = new PlaylistDecoder();
  let done = 0;

  async function parse(bytes: Uint8Array) {
    await builder.push(decoder.push(bytes));
    done += bytes.length;
    // The expected size is dropped once it is exceeded: with 1,000 bytes expected and 1,200 read,
    // the total becomes null rather than less than `done`.
    onProgress?.({
      stage: 'parse',
      done,
      total: expectedBytes && expectedBytes >= done ? expectedBytes : null,
    });
  }

  await forEachChunk(stream, parse, toReadFailure);
  // Pushes a last line that has no line feed. Before this, a short playlist without any line feed
  // would still look blank.
  await builder.push(decoder.end());
  // Must precede `finish`, which would throw its own 'invalid-playlist' for blank text.
  if (builder.isBlank && toBlankFailure) throw toBlankFailure();
  return builder.finish();
}
