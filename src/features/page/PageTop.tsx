import { useCanGoBack } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Tab } from '@/state';
import { PageHead, space, T, useScreenLayout } from '@/ui';
import { BackButton } from './BackButton';
import { MenuButton } from './MenuButton';

type PageTopProps = {
  title: string;
  sub?: string;
  actions?: ReactNode;
  /** When set, the back button always shows. It leads to this route when a link opened the app on the page. */
  parent?: Tab;
};

/** The head of a page that has no button in the dock. It offers a way back when there is one. */
export function PageTop({ title, sub, actions, parent }: PageTopProps) {
  const { pad, compact } = useScreenLayout();
  const canGoBack = useCanGoBack();

  return (
    <View style={{ paddingHorizontal: pad }}>
      <View style={styles.line}>
        {(canGoBack || parent) && <BackButton parent={parent ?? '/'} style={styles.back} />}
        <View style={styles.title}>
          <PageHead flush title={title} />
        </View>
        {actions}
        <MenuButton />
      </View>
      {sub ? (
        <T muted style={[styles.sub, !compact && styles.roomySub]}>
          {sub}
        </T>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s1 },
  back: { marginLeft: -10 },
  title: { flex: 1, paddingTop: 2 },
  sub: { marginTop: -6, marginBottom: 22, fontSize: 14, lineHeight: 20 },
  roomySub: { marginTop: -14 },
});
