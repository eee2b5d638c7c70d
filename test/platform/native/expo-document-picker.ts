import type { DocumentPickerOptions } from 'expo-document-picker';
import { storage } from './storage';

/** The user picks the newest document of other apps, or cancels when there is none. */
export async function getDocumentAsync({ copyToCacheDirectory = true }: DocumentPickerOptions = {}) {
  const uri = [...storage.documents.keys()].at(-1);
  if (!uri) return { canceled: true, assets: null };
  // The module copies on Android's main thread, which a cloud folder holds up for too long.
  if (copyToCacheDirectory) throw new Error('The app isn’t responding');
  return { canceled: false, assets: [{ uri, name: decodeURIComponent(uri.split('/').pop() ?? '') }] };
}
