import type { CameraViewProps } from 'expo-camera';
import { View } from 'react-native';
import type { CameraPermission } from '@/platform';

const NEVER_ASKED: CameraPermission = { granted: false, canAskAgain: true };

/** Android's camera permission, and what the user will answer when asked for it. */
export const cameraAccess = { permission: NEVER_ASKED, answer: NEVER_ASKED };

export const Camera = {
  getCameraPermissionsAsync: async () => cameraAccess.permission,
  async requestCameraPermissionsAsync() {
    cameraAccess.permission = cameraAccess.answer;
    return cameraAccess.answer;
  },
};

/** It sees nothing by itself: tests fire its `barcodeScanned` event. */
export function CameraView(props: CameraViewProps) {
  return <View testID="camera" {...props} />;
}
