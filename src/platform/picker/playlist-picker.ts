import { getDocumentAsync } from 'expo-document-picker';
import { Directory, File, type FileHandle, FileMode, Paths } from 'expo-file-system';
import { type PickedCopy, toPlaylistFile } from './playlist-file';
import type { PlaylistPicker } from './playlist-picker.types';

const CHUNK_BYTES = 262_144;

const copiesFolder = () => new Directory(Paths.cache, 'DocumentPicker');

export const playlistPicker: PlaylistPicker = {
  async pick() {
    // The picker would copy on Android's main thread, which freezes the app until a cloud folder has sent all.
    const { assets } = await getDocumentAsync({ type: '*/*', multiple: false, copyToCacheDirectory: false });
    const picked = assets?.[0];
    return picked ? toPlaylistFile(picked.name, copyOnceRead(new File(picked.uri))) : null;
  },
  removeLeftovers() {
    const copies = copiesFolder();
    if (copies.exists) copies.delete();
  },
};

/** A file of another app can't always be read piece by piece, so the first read copies it. */
function copyOnceRead(picked: File): PickedCopy {
  const copy = new File(copiesFolder(), crypto.randomUUID());
  let copying: Promise<void> | undefined;
  let handle: FileHandle | undefined;

  async function copyPicked(): Promise<void> {
    copiesFolder().create({ intermediates: true, idempotent: true });
    await picked.copy(copy);
  }

  return {
    async readChunk() {
      copying ??= copyPicked();
      await copying;
      // The file's own stream crosses to native code once for every kilobyte.
      handle ??= copy.open(FileMode.ReadOnly);
      const chunk = await handle.readBytes(CHUNK_BYTES);
      return chunk.length > 0 ? chunk : null;
    },
    async remove() {
      // Reading may be given up while the file is still being copied. A failure reached the reader.
      await copying?.catch(() => {});
      handle?.close();
      handle = undefined;
      if (copy.exists) copy.delete();
    },
  };
}
