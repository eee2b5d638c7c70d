import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Tab } from '@/state';
import { Screen, useContentInsets, useScreenLayout } from '@/ui';
import { PageTop } from './PageTop';

type PageFrameProps = {
  /** Without one, the page has no head. */
  title?: string;
  /** Shows a back button. It leads to this route when a link opened the app on the page. */
  parent?: Tab;
  children: ReactNode;
};

/** One state block in the middle of the room that a page's head leaves. */
export function PageFrame({ title, parent, children }: PageFrameProps) {
  const { top, bottom } = useContentInsets();
  const { height } = useScreenLayout();

  return (
    <Screen>
      <View style={{ minHeight: height - top - bottom }}>
        {title !== undefined && (
          <View style={styles.head}>
            <PageTop title={title} parent={parent} />
          </View>
        )}
        <View style={styles.middle}>{children}</View>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { zIndex: 1 },
  // Takes back the block's own padding, so that it also fits a phone held sideways.
  middle: { flexGrow: 1, justifyContent: 'center', marginVertical: -56 },
});
