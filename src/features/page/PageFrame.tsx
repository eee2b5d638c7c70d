import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Tab } from '@/state';
import { PageHead, Screen, useContentInsets, useScreenLayout } from '@/ui';
import { BackButton } from './BackButton';
import { MenuButton } from './MenuButton';

type PageFrameProps = {
  title: string;
  /** Shows a back button. It leads to this route when a link opened the app on the page. */
  parent?: Tab;
  children: ReactNode;
};

/** A page's head, and one state block in the middle of the room that is left. */
export function PageFrame({ title, parent, children }: PageFrameProps) {
  const { top, bottom } = useContentInsets();
  const { height, pad } = useScreenLayout();

  return (
    <Screen>
      <View style={{ minHeight: height - top - bottom }}>
        <View style={[styles.head, { paddingHorizontal: pad }]}>
          {parent && <BackButton parent={parent} style={styles.back} />}
          <View style={styles.title}>
            <PageHead flush title={title} />
          </View>
          <MenuButton />
        </View>
        <View style={styles.middle}>{children}</View>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 4, zIndex: 1 },
  back: { marginLeft: -10 },
  title: { flex: 1, paddingTop: 2 },
  // Cancels the block's own padding, so that it also fits a phone held sideways.
  middle: { flexGrow: 1, justifyContent: 'center', marginVertical: -56 },
});
