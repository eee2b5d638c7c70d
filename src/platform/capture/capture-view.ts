/*
 * Takes a PNG picture of a view by way of a temporary file and returns its bytes.
 */
import { File } from 'expo-file-system';
import { captureRef, releaseCapture } from 'react-native-view-shot';
import type { CaptureView } from './capture-view.types';

export const captureView: CaptureView = async (view) => {
  const uri = await captureRef(view, { format: 'png', quality: 1, result: 'tmpfile' });
  try {
    // Without this `await`, the file would be released before it had been read.
    return await new File(uri).bytes();
  } finally {
    releaseCapture(uri);
  }
};
