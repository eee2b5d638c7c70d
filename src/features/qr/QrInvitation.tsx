import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { clamp } from '@/core/base';
import { space, useIsLow, useScreenLayout } from '@/ui';
import { QrCode } from './QrCode';

/** What a sheet needs above and below the code when a phone is held sideways. */
const SHEET_TEXTS_HEIGHT = 260;
const LOW_SIDE = { min: 104, max: 156 };

type QrInvitationProps = { text: string; label: string; side?: number; children: ReactNode };

/** A QR code with its words under it, or beside it on a turned phone. */
export function QrInvitation({ text, label, side, children }: QrInvitationProps) {
  const isLow = useIsLow();
  const { height } = useScreenLayout();
  const lowSide = clamp(height - SHEET_TEXTS_HEIGHT, LOW_SIDE.min, LOW_SIDE.max);
  return (
    <View style={[styles.invitation, isLow && styles.sideBySide]}>
      <QrCode text={text} label={label} side={isLow ? lowSide : side} framed={!isLow} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  invitation: { alignItems: 'center', justifyContent: 'center', rowGap: space.s4, columnGap: 32 },
  sideBySide: { flexDirection: 'row' },
});
