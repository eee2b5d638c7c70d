import { captureRef } from 'react-native-view-shot';
import type { CaptureView } from './capture-view.types';

// In a browser the capture is painted by html2canvas-pro, which is only fetched at the first one.
export const captureView: CaptureView = async (view) => {
  const base64 = await captureRef(view, { format: 'png', quality: 1, result: 'base64' });
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
};
