import type { ComponentRef } from 'react';
import type { View } from 'react-native';

export type DrawnView = ComponentRef<typeof View>;

/** Returns the bytes of a PNG picture of the view. Android only finds a view that isn't `collapsable`. */
export type CaptureView = (view: DrawnView) => Promise<Uint8Array<ArrayBuffer>>;
