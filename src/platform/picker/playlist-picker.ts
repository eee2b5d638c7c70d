import { getDocumentAsync } from 'expo-document-picker';
import { Directory, File, type FileHandle, FileMode, Paths } from 'expo-file-system';
import { type PickedCopy, toPlaylistFile } from './playlist-file';
import type { PlaylistPicker } from './playlist-picker.types';

/** Where, in the app's cache, the picker puts its copies. */
const COPIES_FOLDER = 'DocumentPicker';
const CHUNK_BYTES = 262_144;

export const playlistPicker: PlaylistPicker = {
  async pick() {
    const { assets } = await getDocumentAsync({ type: '*/*', multiple: false, copyToCacheDirectory: true });
    const picked = assets?.[0];
    return picked ? toPlaylistFile(picked.name, cachedCopy(new File(picked.uri))) : null;
  },
  removeLeftovers() {
    const copies = new Directory(Paths.cache, COPIES_FOLDER);
    if (copies.exists) copies.delete();
  },
};

// The file's own stream crosses to native code once for every kilobyte.
function cachedCopy(file: File): PickedCopy {
  let handle: FileHandle | undefined;
  return {
    async readChunk() {
      handle ??= file.open(FileMode.ReadOnly);
      const chunk = await handle.readBytes(CHUNK_BYTES);
      return chunk.length > 0 ? chunk : null;
    },
    remove() {
      handle?.close();
      handle = undefined;
      if (file.exists) file.delete();
    },
  };
}
