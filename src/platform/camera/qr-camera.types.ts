import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type CameraPermission = { granted: boolean; canAskAgain: boolean };

export type QrCameraProps = { style: StyleProp<ViewStyle>; onRead(text: string): void };

export type QrCamera = {
  readonly isSupported: boolean;
  permission(): Promise<CameraPermission>;
  request(): Promise<CameraPermission>;
  /** The back camera's live picture. It reports a code for as long as it sees it. */
  View: ComponentType<QrCameraProps>;
};
