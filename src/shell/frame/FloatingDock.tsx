import { usePathname } from 'expo-router';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DOCK, dockBottom, NAV, type NavEntry, tabOf } from '@/state';
import { GlassSurface, z } from '@/ui';
import { DockItem } from './DockItem';

const ENTRIES: readonly NavEntry[] = [...NAV, { route: '/search', tabLabel: 'Chercher', icon: 'search' }];

export function FloatingDock() {
  const tab = tabOf(usePathname());
  const safe = useSafeAreaInsets();
  const place = {
    left: safe.left + DOCK.side,
    right: safe.right + DOCK.side,
    bottom: dockBottom(safe.bottom),
  };

  return (
    <GlassSurface role="tablist" material="thick" elevation="float" style={[styles.dock, place]}>
      {ENTRIES.map(({ route, tabLabel, icon }) => (
        <DockItem key={route} label={tabLabel} icon={icon} route={route} tab={tab} />
      ))}
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  dock: {
    position: 'absolute',
    zIndex: z.bar,
    flexDirection: 'row',
    height: DOCK.height,
    paddingHorizontal: 5,
    borderRadius: DOCK.height / 2,
  },
});
