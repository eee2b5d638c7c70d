/*
 * Stacks a page head and the children in one centred column. Only the children are padded here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Screen, useScreenLayout } from '@/ui';
import { PageTop } from './PageTop';

const MAX_CONTENT_WIDTH = 760;

type ReadingPageProps = { title: string; sub: string; maxWidth?: number; children: ReactNode };

/** A page of one column, which stays narrow enough to read on a wide screen. */
export function ReadingPage({ title, sub, maxWidth = MAX_CONTENT_WIDTH, children }: ReadingPageProps) {
  // The padding is added to the limit on both sides: with a `pad` of 20, the column stops at 800
  // and the content keeps its 760.
  const { pad } = useScreenLayout();
  return (
    <Screen>
      <View style={[styles.column, { maxWidth: maxWidth + 2 * pad }]}>
        <PageTop title={title} sub={sub} />
        <View style={{ paddingHorizontal: pad }}>{children}</View>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', alignSelf: 'center' },
});
