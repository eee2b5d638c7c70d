import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { panelLook, shape, space, useScreenLayout } from '@/ui';

/** A slim strip under the greeting. Its controls go to a second line when they don't fit. */
export function Banner({ children }: { children: ReactNode }) {
  const { pad } = useScreenLayout();
  return <View style={[styles.banner, { marginHorizontal: pad }]}>{children}</View>;
}

const styles = StyleSheet.create({
  banner: {
    ...panelLook,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.s2,
    marginBottom: space.s4,
    paddingVertical: 10,
    paddingLeft: 14,
    paddingRight: 10,
    borderRadius: shape.card,
  },
});
