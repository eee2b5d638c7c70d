import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { DOCK, type Tab } from '@/state';
import { colors, haptic, Icon, type IconName, PressTarget, Text } from '@/ui';

const PILL_HEIGHT = DOCK.height - 12;
const SPOKEN_LABELS = new Map([
  ['Biblio.', 'Ma bibliothèque'],
  ['Chercher', 'Rechercher'],
]);

/** `tab` is the current one. */
type DockItemProps = { label: string; icon: IconName; route: Tab; tab: Tab };

export function DockItem({ label, icon, route, tab }: DockItemProps) {
  const isSelected = route === tab;
  const color = isSelected ? colors.fg : colors.muted;

  function open() {
    if (!isSelected) haptic('tab');
    router.navigate(route);
  }

  return (
    <PressTarget
      role="tab"
      aria-selected={isSelected}
      aria-label={SPOKEN_LABELS.get(label) ?? label}
      onPress={open}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    >
      {/* Android loses the corners of a view that it flattened while it had no fill. */}
      <View collapsable={false} style={[styles.pill, isSelected && styles.selected]}>
        <Icon name={icon} size={22} color={color} />
        <Text numberOfLines={1} style={[styles.caption, { color }]}>
          {label}
        </Text>
      </View>
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  item: { flex: 1, justifyContent: 'center', borderRadius: DOCK.height / 2, outlineOffset: -4 },
  pressed: { opacity: 0.7 },
  pill: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    height: PILL_HEIGHT,
    borderRadius: PILL_HEIGHT / 2,
  },
  selected: { backgroundColor: 'rgba(255, 255, 255, 0.16)' },
  caption: { fontSize: 10.5, fontWeight: '600' },
});
