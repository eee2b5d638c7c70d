/*
 * Lays out one titled section of the page: a heading, a muted hint when there is one, and the
 * children below. It also exports the panel style, which cards and lists spread into their own
 * style sheets.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors, radius, space, T } from '@/ui';

export function Group({ title, hint, children }: { title: string; hint?: string; children?: ReactNode }) {
  return (
    <View style={styles.group}>
      <View style={styles.head}>
        <T variant="sectionTitle" role="heading">
          {title}
        </T>
        {hint ? (
          <T variant="meta" muted>
            {hint}
          </T>
        ) : null}
      </View>
      {children}
    </View>
  );
}

/** The surface of the page's cards and lists. */
export const panel = { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: colors.fgSoft } as const;

const styles = StyleSheet.create({
  group: { gap: space.s3 },
  head: { gap: 2 },
});
