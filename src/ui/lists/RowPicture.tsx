import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/tokens/colors';
import { radius } from '@/ui/tokens/metrics';
import { MEDIA_ROW_THUMB } from './MediaRow';

type RowPictureProps = { width?: number; height?: number; children: ReactNode };

/** The rounded frame at the start of a row. It clips its picture, and centres the icon shown without one. */
export function RowPicture({
  width = MEDIA_ROW_THUMB.width,
  height = MEDIA_ROW_THUMB.height,
  children,
}: RowPictureProps) {
  return <View style={[styles.frame, { width, height }]}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.sm,
    backgroundColor: colors.raised,
  },
});
