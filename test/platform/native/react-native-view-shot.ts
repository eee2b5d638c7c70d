/*
 * Writes a fixed text as the picture, to the same path each time within a test; releasing it
 * deletes the file.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { storage } from './storage';

export const CAPTURED = 'a picture of the view';

export async function captureRef(): Promise<string> {
  const path = join(storage.root, 'capture.png');
  writeFileSync(path, CAPTURED);
  return path;
}

export function releaseCapture(uri: string): void {
  rmSync(uri);
}
