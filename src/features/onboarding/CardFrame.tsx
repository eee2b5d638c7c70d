import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GlassSurface, shape } from '@/ui';

type CardFrameProps = { glassy: boolean; welcome: boolean; children: ReactNode };

/** The glass lies behind the content, not around it: turning the phone must not remount the form. */
export function CardFrame({ glassy, welcome, children }: CardFrameProps) {
  return (
    <View style={[styles.card, glassy && styles.padded, welcome && styles.centred]}>
      {glassy && <GlassSurface material="regular" elevation="float" style={styles.glass} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { width: '100%', maxWidth: 560, gap: 18 },
  padded: { padding: 28 },
  centred: { alignItems: 'center' },
  glass: { ...StyleSheet.absoluteFill, borderRadius: shape.window },
});
