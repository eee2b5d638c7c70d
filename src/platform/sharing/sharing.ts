import { Directory, File, Paths } from 'expo-file-system';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import type { Sharing } from './sharing.types';

const sharedFolder = () => new Directory(Paths.cache, 'shared');

export const sharing: Sharing = {
  async shareText(message, title) {
    const { action } = await Share.share({ message, title }, { dialogTitle: title });
    return action === Share.dismissedAction ? 'cancelled' : 'shared';
  },
  canShareFiles: isAvailableAsync,
  // The receiving app reads the file after the sheet has closed, so it stays until the next of its type.
  async shareFile({ name, type, content, title }) {
    const folder = new Directory(sharedFolder(), type.replace(/\W/g, '-'));
    if (folder.exists) folder.delete();
    const file = new File(folder, name);
    file.create({ intermediates: true });
    await file.write(content);
    await shareAsync(file.uri, { mimeType: type, dialogTitle: title });
  },
  removeLeftovers() {
    const folder = sharedFolder();
    if (folder.exists) folder.delete();
  },
};
