import { StyleSheet, View } from 'react-native';
import { HeadActions } from '@/features/inbox';
import { BackButton } from '@/features/page';
import { IconButton, PageHead, space, T, useScreenLayout } from '@/ui';

type FeedHeadProps = {
  title: string;
  sub?: string;
  refresh?: { label: string; onPress(): void };
  /** On a narrow screen, puts the buttons on a line of their own, with a way back. */
  isTitleLong?: boolean;
};

/** The line under the title runs the whole width: beside four buttons it would wrap on a phone. */
export function FeedHead({ title, sub, refresh, isTitleLong = false }: FeedHeadProps) {
  const { pad, compact } = useScreenLayout();
  const isStacked = isTitleLong && compact;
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
      <PageHead title={title} actions={isStacked ? undefined : actions} />
      {sub ? (
        <T
          variant="meta"
          muted
          style={[styles.sub, { paddingHorizontal: pad, marginTop: compact ? -12 : -18 }]}
        >
          {sub}
        </T>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'space-between' },
  actions: { flexDirection: 'row' },
  sub: { marginBottom: space.s4, fontSize: 14 },
});
