/*
 * Keeps downloads as files in one folder of the app's documents. `files` finds them by name, and
 * `sink` writes to the address that `pathOf` gives. Nothing is remembered between calls: each one
 * looks at the disk again.
 */
import { Directory, File, FileMode, Paths } from 'expo-file-system';
import type { DownloadStorage } from './download-storage.types';

export function createDownloadStorage(): DownloadStorage {
  const folder = () => new Directory(Paths.document, 'downloads');
  const fileOf = (name: string) => new File(folder(), name);
  return {
    files: {
      ensureFolder: async () => folder().create({ intermediates: true, idempotent: true }),
      pathOf: (name) => fileOf(name).uri,
      playUriOf: (name) => fileOf(name).uri,
      async size(name) {
        const file = fileOf(name);
        // Null means a missing file, while an empty one gives 0.
        return file.exists ? file.size : null;
      },
      async remove(name) {
        const file = fileOf(name);
        if (file.exists) file.delete();
      },
      async list() {
        // Before the first download there may be no folder, which counts as an empty one.
        const entries = folder().exists ? folder().list() : [];
        return entries.map((entry) => entry.name);
      },
      freeBytes: async () => Paths.availableDiskSpace,
    },
    sink: {
      async open(path, mode) {
        const file = new File(path);
        if (!file.exists) file.create({ intermediates: true });
        const handle = file.open(mode === 'append' ? FileMode.Append : FileMode.Truncate);
        return { write: (bytes) => handle.writeBytes(bytes), close: async () => handle.close() };
      },
    },
  };
}
