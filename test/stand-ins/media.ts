import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Answer } from './answer';

/** Twenty seconds each; the MKV has a French and an English audio track. */
export const CLIP_FILES = { mp4: 'clip.mp4', hls: 'clip.m3u8', ts: 'clip.ts', mkv: 'clip.mkv' } as const;

export type ClipFormat = keyof typeof CLIP_FILES;

export const MPEG_TS_TYPE = 'video/mp2t';
export const HLS_TYPE = 'application/vnd.apple.mpegurl';

const MEDIA_TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['mkv', 'video/x-matroska'],
  ['ts', MPEG_TS_TYPE],
  ['m3u8', HLS_TYPE],
]);

/** Whatever stream is asked for, the clip of its format plays. */
export function clipAnswer(path: string, range: string | undefined): Answer | null {
  const name = /segment-[0-4](?=\.ts$)/.exec(path)?.[0] ?? 'clip';
  return fileAnswer(name, path.slice(path.lastIndexOf('.') + 1), range);
}

export function fileAnswer(name: string, extension: string, range: string | undefined): Answer | null {
  const type = MEDIA_TYPES.get(extension);
  if (!type) return null;
  return { type, ...sliceByRange(readMedia(`${name}.${extension === 'ts' ? 'mpegts' : extension}`), range) };
}

/** From the project's root, where every command runs: benches run this file from a bundle. */
export function readMedia(file: string): Buffer {
  return readFileSync(join('test/media', file));
}

function sliceByRange(bytes: Buffer, range: string | undefined): Omit<Answer, 'type'> {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? [];
  const size = bytes.length;
  if (!from) return { headers: { 'accept-ranges': 'bytes', 'content-length': size }, body: [bytes] };
  if (Number(from) >= size) return { status: 416, headers: { 'content-range': `bytes */${size}` }, body: [] };
  const slice = bytes.subarray(Number(from), to ? Number(to) + 1 : size);
  const contentRange = `bytes ${from}-${Number(from) + slice.length - 1}/${size}`;
  return {
    status: 206,
    headers: { 'accept-ranges': 'bytes', 'content-range': contentRange, 'content-length': slice.length },
    body: [slice],
  };
}
