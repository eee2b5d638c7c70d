export { QrInvitation } from './QrInvitation';
export { hasCameraScanner, QrScanner } from './QrScanner';
export { CAMERA_EXPLANATION } from './scan-step';
