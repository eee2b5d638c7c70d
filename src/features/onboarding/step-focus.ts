import type { ComponentRef } from 'react';
import type { View } from 'react-native';

/** The phone has no keyboard focus to lose, and announces a step's title as a live region. */
export function focusStep(_page: ComponentRef<typeof View> | null): void {}
