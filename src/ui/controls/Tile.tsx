/*
 * Draws a selectable card with an optional icon, second line and check mark. The caller owns the
 * selection: a press only calls `onPress`, and the look follows `selected`.
 */
import { StyleSheet, View } from 'react-native';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { Text } from '@/ui/text/Text';
import { colors, line } from '@/ui/tokens/colors';
import { isActive, PressTarget } from './PressTarget';

type TileProps = {
  title: string;
  /**
   * Joined to the title in the spoken label: `Sport` and `12 chaînes` are read as `Sport, 12
   * chaînes`. An empty string counts as none.
   */
  sub?: string;
  icon?: IconName;
  selected: boolean;
  onPress: () => void;
  /**
   * The mark is rendered only while the tile is selected, so the texts have less width then.
   */
  trailingCheck?: boolean;
  /**
   * Changes the role alone: `checkbox` where several tiles can be selected, `radio` otherwise.
   * Keeping just one radio selected is up to the caller.
   */
  multiple?: boolean;
};

export function Tile({
  title,
  sub,
  icon,
  selected,
  onPress,
  trailingCheck = false,
  multiple = false,
}: TileProps) {
  // The order of the styles matters: `selected` comes after `active`, so a selected tile keeps its
  // own background while hovered or pressed.
  return (
    <PressTarget
      role={multiple ? 'checkbox' : 'radio'}
      aria-label={sub ? `${title}, ${sub}` : title}
      aria-checked={selected}
      onPress={() => onPress()}
      style={(state) => [styles.tile, isActive(state) && styles.active, selected && styles.selected]}
    >
      {icon && <Icon name={icon} />}
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {sub ? <Text style={styles.sub}>{sub}</Text> : null}
      </View>
      {trailingCheck && selected && <Icon name="check" size={18} />}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 54,
    padding: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: line.interactive,
    backgroundColor: 'rgba(255, 255, 255, 0.02)',
  },
  active: { backgroundColor: 'rgba(255, 255, 255, 0.06)' },
  // The padding shrinks by what the border gains, so that nothing moves.
  selected: {
    padding: 11,
    borderWidth: 2,
    borderColor: colors.fg,
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  texts: { flex: 1, alignItems: 'flex-start', gap: 2 },
  title: { fontSize: 14.5, fontWeight: '600', color: colors.fg },
  sub: { fontSize: 12, color: colors.muted },
});
