/*
 * Keeps each secret in a file named after its key, so that a new process given the same folder
 * reads them back.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { SecretStore } from '@/core/device';

/** A secret store that outlives its process, a file for each key. */
export function folderSecrets(folder: string): SecretStore & { keys(): string[] } {
  mkdirSync(folder, { recursive: true });
  // Lies beside the folder, not in it, so that keys() does not list it.
  const draft = `${folder}.draft`;
  return {
    get: async (key) => (existsSync(join(folder, key)) ? readFileSync(join(folder, key), 'utf8') : null),
    set: async (key, value) => {
      writeFileSync(draft, value);
      // Renaming replaces the old value in one step, so a crash while writing leaves it whole.
      renameSync(draft, join(folder, key));
    },
    delete: async (key) => rmSync(join(folder, key), { force: true }),
    keys: () => readdirSync(folder).sort(),
  };
}
