/*
 * Draws a row of chips for a list of tabs and reports the pressed one; the caller keeps the
 * selection.
 */
import { StyleSheet, View } from 'react-native';
import { Chip, ChipRow, space, useScreenLayout } from '@/ui';

type TabChipsProps<Id> = {
  tabs: readonly { id: Id; label: string }[];
  selected: Id;
  /**
   * `Id` is inferred from the tabs and the selection, and the callback is then checked against it.
   */
  onSelect: (id: NoInfer<Id>) => void;
};

export function TabChips<Id extends string>({ tabs, selected, onSelect }: TabChipsProps<Id>) {
  const { pad } = useScreenLayout();
  return (
    <View style={styles.row}>
      <ChipRow pad={pad}>
        {tabs.map(({ id, label }) => (
          <Chip key={id} label={label} selected={id === selected} onPress={() => onSelect(id)} />
        ))}
      </ChipRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginBottom: space.s4 },
});
