import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Answer } from './answer';

/** Twenty seconds each; the MKV has a French and an English audio track. */
export const CLIP_FILES = { mp4: 'clip.mp4', hls: 'clip.m3u8', ts: 'clip.ts', mkv: 'clip.mkv' } as const;

export type ClipFormat = keyof typeof CLIP_FILES;

const MEDIA_TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['mkv', 'video/x-matroska'],
  ['ts', 'video/mp2t'],
  ['m3u8', 'application/vnd.apple.mpegurl'],
]);

/** Whatever stream is asked for, the clip of its format plays. */
export function clipAnswer(path: string, range: string | undefined): Answer | null {
  const extension = path.slice(path.lastIndexOf('.') + 1);
  const type = MEDIA_TYPES.get(extension);
  if (!type) return null;
  const name = /segment-[0-4](?=\.ts$)/.exec(path)?.[0] ?? 'clip';
  // From the project's root, where every command runs: benches run this file from a bundle.
  const bytes = readFileSync(join('test/media', `${name}.${extension === 'ts' ? 'mpegts' : extension}`));
  return { type, ...sliceByRange(bytes, range) };
}

export function pictureAnswer(path: string): Answer {
  const hue = (Number(/\d+/.exec(path)?.[0] ?? 0) * 47) % 360;
  const height = path.includes('live-') ? 200 : 300;
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="${height}">` +
    `<rect width="200" height="${height}" fill="hsl(${hue} 45% 28%)"/>` +
    `<circle cx="100" cy="100" r="56" fill="hsl(${hue} 70% 62%)"/></svg>`;
  return { type: 'image/svg+xml', body: [svg] };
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
