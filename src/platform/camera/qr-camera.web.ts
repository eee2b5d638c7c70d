import type { QrCamera } from './qr-camera.types';

const refused = async () => ({ granted: false, canAskAgain: false });

/** In the browser, codes are typed. */
export const qrCamera: QrCamera = {
  isSupported: false,
  permission: refused,
  request: refused,
  View: () => null,
};
