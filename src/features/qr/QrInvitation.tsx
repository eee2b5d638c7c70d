import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space, useIsLow } from '@/ui';
import { QrCode } from './QrCode';

const LOW_SIDE = 132;

type QrInvitationProps = { text: string; label: string; side?: number; children: ReactNode };

/** A QR code with its words under it, or beside it on a turned phone. */
export function QrInvitation({ text, label, side, children }: QrInvitationProps) {
  const isLow = useIsLow();
  return (
    <View style={[styles.invitation, isLow && styles.sideBySide]}>
      <QrCode text={text} label={label} side={isLow ? LOW_SIDE : side} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  invitation: { alignItems: 'center', justifyContent: 'center', rowGap: space.s4, columnGap: 32 },
  sideBySide: { flexDirection: 'row' },
});
