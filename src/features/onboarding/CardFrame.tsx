import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GlassSurface, shape } from '@/ui';

/** The glass lies behind the content, not around it: turning the phone must not mount the form anew. */
export function CardFrame({ glassy, children }: { glassy: boolean; children: ReactNode }) {
  return (
    <View style={[styles.card, glassy && styles.padded]}>
      {glassy && <GlassSurface material="regular" elevation="float" style={styles.glass} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { width: '100%', maxWidth: 560 },
  padded: { padding: 28 },
  glass: { ...StyleSheet.absoluteFill, borderRadius: shape.window },
});
