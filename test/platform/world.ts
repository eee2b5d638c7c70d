/*
 * Collects the addresses and the clip's size that scenarios run with, taking most addresses from
 * running test servers.
 */
import { statSync } from 'node:fs';
import type { StandIns } from '@test/stand-ins';
import type { World } from './scenario';

/**
 * The clip's path is relative, so this must run from the project's root. The page is named `.jpg`
 * but served as `text/html`, so its name alone would mislead.
 */
export function worldOf(standIns: StandIns): World {
  return {
    password: standIns.password,
    clipBytes: statSync('test/media/clip.mp4').size,
    mp4: standIns.mediaUrl('mp4'),
    hls: standIns.mediaUrl('hls'),
    ts: standIns.mediaUrl('ts'),
    missingMp4: standIns.mediaUrl('mp4', '404'),
    missingTs: standIns.mediaUrl('ts', '404'),
    redirected: standIns.mediaUrl('mp4', 'redirect'),
    ignoringRanges: standIns.mediaUrl('mp4', 'ignore-ranges'),
    stalled: standIns.mediaUrl('mp4', 'stall'),
    cut: standIns.mediaUrl('mp4', 'cut'),
    unreachable: 'http://127.0.0.1:2/',
    image: standIns.serve('/poster.jpg', new Uint8Array(1234), 'image/jpeg'),
    hugeImage: standIns.serve('/huge.jpg', new Uint8Array(5_000_001), 'image/jpeg'),
    page: standIns.serve('/page.jpg', '<html></html>', 'text/html'),
  };
}
