/*
 * Guesses a container from the end of an address, without fetching anything: the first pattern
 * that matches the lower-cased address decides, and no match gives 'unknown'.
 */
import { withoutQuery } from './address-text';

export type Container = 'hls' | 'mpegts' | 'mp4' | 'mkv' | 'unknown';

const BARE_PANEL_STREAM = /\/[^/]+\/[^/]+\/\d+$/;

const ENDINGS: readonly (readonly [RegExp, Container])[] = [
  [/\.m3u8?$/, 'hls'],
  [/\.ts$/, 'mpegts'],
  [/\.(?:mp4|m4v|mov)$/, 'mp4'],
  [/\.mkv$/, 'mkv'],
  [BARE_PANEL_STREAM, 'mpegts'],
];

export function guessContainer(url: string): Container {
  const address = withoutQuery(url).toLowerCase();
  return ENDINGS.find(([ending]) => ending.test(address))?.[1] ?? 'unknown';
}
