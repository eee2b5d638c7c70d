/*
 * Puts a title, an optional refresh button and the shared head actions at the top of a feed page.
 */
import { StyleSheet, View } from 'react-native';
import { HeadActions } from '@/features/inbox';
import { BackButton } from '@/features/page';
import { IconButton, PageHead, useScreenLayout } from '@/ui';

type FeedHeadProps = {
  title: string;
  sub?: string;
  refresh?: { label: string; onPress(): void };
  /** On a narrow screen, puts the buttons on a line of their own, with a way back. */
  isTitleLong?: boolean;
};

export function FeedHead({ title, sub, refresh, isTitleLong = false }: FeedHeadProps) {
  const { pad, compact } = useScreenLayout();
  // Both conditions are needed: on a wide screen a long title keeps its buttons beside it, and no
  // back button is added here.
  const isStacked = isTitleLong && compact;
  // Built once and placed in one of two spots, so the buttons don't appear twice.
  const actions = (
    <View style={styles.actions}>
      {refresh && <IconButton icon="refresh" {...refresh} />}
      <HeadActions />
    </View>
  );
  return (
    <>
      {isStacked && (
        <View style={[styles.bar, { paddingLeft: pad - 10, paddingRight: pad }]}>
          <BackButton parent="/" />
          {actions}
        </View>
      )}
      <PageHead title={title} sub={sub} actions={isStacked ? undefined : actions} />
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'space-between' },
  actions: { flexDirection: 'row' },
});
