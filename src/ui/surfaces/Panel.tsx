/*
 * Stacks an optional head row and the children on a glass surface with card elevation. The caller
 * chooses the material; spacing and corners come from the shared metrics.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { T } from '@/ui/text/T';
import type { GlassLevel } from '@/ui/tokens/materials';
import { shape, space } from '@/ui/tokens/metrics';
import { GlassSurface } from './GlassSurface';

/**
 * `action` depends on `title`: with a missing or empty title the whole head row is left out, the
 * action included.
 */
type PanelProps = { title?: string; action?: ReactNode; material?: GlassLevel; children?: ReactNode };

/** A frosted card. `action` stands at the right of the title. */
export function Panel({ title, action, material = 'regular', children }: PanelProps) {
  return (
    <GlassSurface material={material} elevation="card" style={styles.panel}>
      {title ? (
        <View style={styles.head}>
          <T variant="sectionTitle" role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </T>
          {action}
        </View>
      ) : null}
      {children}
    </GlassSurface>
  );
}

/**
 * The title takes the width that is left over, which pushes the action to the right end and cuts a
 * long title to one line.
 */
const styles = StyleSheet.create({
  panel: { gap: space.s3, padding: space.s4, borderRadius: shape.panel },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  title: { flex: 1 },
});
