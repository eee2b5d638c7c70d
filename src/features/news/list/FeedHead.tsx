import { StyleSheet, View } from 'react-native';
import { HeadActions } from '@/features/inbox';
import { IconButton, PageHead, space, T, useScreenLayout } from '@/ui';

type FeedHeadProps = { title: string; sub?: string; refresh?: { label: string; onPress(): void } };

/** The line under the title runs the whole width: beside four buttons it would wrap on a phone. */
export function FeedHead({ title, sub, refresh }: FeedHeadProps) {
  const { pad, compact } = useScreenLayout();
  const actions = (
    <View style={styles.actions}>
      {refresh && <IconButton icon="refresh" {...refresh} />}
      <HeadActions />
    </View>
  );
  return (
    <>
      <PageHead title={title} actions={actions} />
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
  actions: { flexDirection: 'row' },
  sub: { marginBottom: space.s4, fontSize: 14 },
});
