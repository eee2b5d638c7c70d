/*
 * Gives the boards a titled section and a wrapping row for its contents.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { rhythm, SectionHeader, useScreenLayout } from '@/ui';

export function Specimen({ title, why, children }: { title: string; why?: string; children: ReactNode }) {
  // The screen's side padding goes on the body alone; the header is placed outside it.
  const { pad } = useScreenLayout();
  return (
    <View style={styles.specimen}>
      <SectionHeader title={title} why={why} />
      <View style={[styles.body, { paddingHorizontal: pad }]}>{children}</View>
    </View>
  );
}

export function Wrap({ children }: { children: ReactNode }) {
  return <View style={styles.wrap}>{children}</View>;
}

/**
 * Half the section spacing above and half below: margins do not collapse in React Native, so two
 * neighbouring specimens stand one full rhythm.section apart.
 */
const styles = StyleSheet.create({
  specimen: { marginVertical: rhythm.section / 2 },
  body: { gap: 10 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
});
