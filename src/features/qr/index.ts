export { QrCode } from './QrCode';
export { hasCameraScanner, QrScanner } from './QrScanner';
export { CAMERA_EXPLANATION } from './scan-step';
