import { getDocumentAsync } from 'expo-document-picker';
import { toPlaylistFile } from './playlist-file';
import type { PlaylistPicker } from './playlist-picker.types';

/** The browser reads the user's own file: there is no copy to delete, only a reference to release. */
export const playlistPicker: PlaylistPicker = {
  async pick() {
    const { assets } = await getDocumentAsync({ type: '*/*', multiple: false, base64: false });
    const picked = assets?.[0];
    if (!picked?.file) return null;
    const reader = picked.file.stream().getReader();
    return toPlaylistFile(picked.name, {
      readChunk: async () => (await reader.read()).value ?? null,
      remove() {
        URL.revokeObjectURL(picked.uri);
        // Cancelling only rejects on a stream that has already failed, and its reader got that error.
        reader.cancel().catch(() => {});
      },
    });
  },
  removeLeftovers() {},
};
