/*
 * Draws the search, bell and menu buttons of a page head. The bell reads the unread count from the
 * inbox and holds the open state of the notifications sheet.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MenuButton } from '@/features/page';
import { useOpenMore } from '@/state';
import { colors, IconButton, radius } from '@/ui';
import { bellLabel } from './inbox-copy';
import { NotificationsSheet } from './NotificationsSheet';
import { useInbox } from './useInbox';

/** The buttons in the head of every main screen. */
export function HeadActions({ search = true }: { search?: boolean }) {
  // Without a value from useOpenMore the whole row is left out, not just the menu button.
  if (!useOpenMore()) return null;
  return (
    <View style={styles.row}>
      {search && <IconButton icon="search" label="Rechercher" onPress={() => router.navigate('/search')} />}
      <BellButton />
      <MenuButton />
    </View>
  );
}

/**
 * The sheet stays mounted while closed and is shown by visible alone. It marks the inbox as seen
 * itself, so the bell only opens it.
 */
function BellButton() {
  const { unread } = useInbox();
  const [isShown, setShown] = useState(false);
  return (
    <View>
      <IconButton icon="bell" label={bellLabel(unread)} onPress={() => setShown(true)} />
      {unread > 0 && <View style={styles.dot} />}
      <NotificationsSheet visible={isShown} onClose={() => setShown(false)} />
    </View>
  );
}

/**
 * The dot lies over the bell's corner and ignores touches, so that a press there still reaches the
 * button.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  dot: {
    position: 'absolute',
    top: 9,
    right: 9,
    width: 8,
    height: 8,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
    boxShadow: `0 0 0 1.5px ${colors.bg}`,
    pointerEvents: 'none',
  },
});
