import { createHash } from 'node:crypto';
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

const TEST_FILE = /\.(test|journey|bench)\.tsx?$/;

/** Changes when a file under one of the paths is added, removed or written; tests don't count. */
export function fingerprint(paths: string[], settings: unknown): string {
  const hash = createHash('sha256').update(JSON.stringify(settings));
  const add = (path: string): void => {
    const found = statSync(path, { throwIfNoEntry: false });
    if (!found || TEST_FILE.test(path)) return;
    if (found.isDirectory()) {
      for (const name of readdirSync(path).sort()) add(join(path, name));
    } else {
      hash.update(`${path}\0${found.size}\0${found.mtimeMs}\0`);
    }
  };
  for (const path of paths) add(path);
  return hash.digest('hex').slice(0, 12);
}
