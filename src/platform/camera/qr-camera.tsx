/*
 * Offers QR scanning through expo-camera: permission is read or asked for with its functions, and
 * the view passes the text of a scanned code to `onRead`.
 */
import { Camera, CameraView } from 'expo-camera';
import type { QrCamera, QrCameraProps } from './qr-camera.types';

export const qrCamera: QrCamera = {
  isSupported: true,
  permission: () => Camera.getCameraPermissionsAsync(),
  request: () => Camera.requestCameraPermissionsAsync(),
  View: BackCamera,
};

function BackCamera({ style, onRead }: QrCameraProps) {
  return (
    <CameraView
      style={style}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onRead(data)}
    />
  );
}
