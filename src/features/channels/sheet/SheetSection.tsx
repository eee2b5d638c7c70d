/*
 * Gives the sections of a channel's page their common frame: a header, then padded content, with
 * an optional card for lists of rows.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors, rhythm, SectionHeader, shape, useScreenLayout } from '@/ui';

type SheetSectionProps = { title: string; why?: string; more?: ReactNode; children: ReactNode };

/**
 * The title also names the group for screen readers.
 */
export function SheetSection({ title, why, more, children }: SheetSectionProps) {
  const { pad } = useScreenLayout();
  return (
    <View role="group" aria-label={title} style={styles.section}>
      <SectionHeader title={title} why={why} more={more} />
      <View style={[styles.content, { paddingHorizontal: pad }]}>{children}</View>
    </View>
  );
}

/** Rows on a shared background, whose colour shows between them as a thin line. */
export function Rows({ children }: { children: ReactNode }) {
  return <View style={styles.rows}>{children}</View>;
}

/**
 * The gap of 1 becomes the line between rows, so each row must paint its own background. Hiding
 * the overflow clips the rows to the rounded corners.
 */
const styles = StyleSheet.create({
  section: { marginTop: rhythm.section },
  content: { gap: 10 },
  rows: {
    gap: 1,
    overflow: 'hidden',
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.border,
  },
});
