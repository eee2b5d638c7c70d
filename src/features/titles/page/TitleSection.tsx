/*
 * Puts a heading with its explanatory line above the given content, with the shared section
 * spacing before it.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { rhythm, SectionHeader } from '@/ui';

export function TitleSection({ title, why, children }: { title: string; why: string; children: ReactNode }) {
  return (
    <View style={{ marginTop: rhythm.section }}>
      <SectionHeader title={title} why={why} />
      {children}
    </View>
  );
}
