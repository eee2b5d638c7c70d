import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { type Tab, useOpenMore } from '@/state';
import { IconButton, PageHead, Screen, useContentInsets } from '@/ui';

type PageFrameProps = {
  title: string;
  /** Gives the page a way back, which leads here when a link opened the app on it. */
  parent?: Tab;
  testID?: string;
  children: ReactNode;
};

/** A page's head, and one block in the middle of the room that is left. */
export function PageFrame({ title, parent, testID, children }: PageFrameProps) {
  const openMore = useOpenMore();
  const { top, bottom } = useContentInsets();
  const { height } = useWindowDimensions();

  const back = parent && (
    <IconButton kind="round" icon="left" label="Retour" onPress={() => goBack(parent)} style={styles.back} />
  );
  const more = openMore && <IconButton icon="user" label="Sources et réglages" onPress={openMore} />;

  return (
    <Screen testID={testID}>
      <View style={{ minHeight: height - top - bottom }}>
        <PageHead title={title} leading={back} actions={more} />
        <View style={styles.middle}>{children}</View>
      </View>
    </Screen>
  );
}

function goBack(parent: Tab): void {
  if (router.canGoBack()) router.back();
  else router.replace(parent);
}

const styles = StyleSheet.create({
  back: { marginBottom: 12 },
  middle: { flexGrow: 1, justifyContent: 'center' },
});
