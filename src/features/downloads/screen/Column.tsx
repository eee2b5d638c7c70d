import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useScreenLayout } from '@/ui';

const MAX_WIDTH = 760;

export function Column({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { pad } = useScreenLayout();
  return <View style={[{ maxWidth: MAX_WIDTH + 2 * pad, paddingHorizontal: pad }, style]}>{children}</View>;
}
