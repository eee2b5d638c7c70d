import { StyleSheet, View } from 'react-native';
import { Button, space } from '@/ui';

export type TextAction = { label: string; accessibilityLabel?: string; onPress: () => void };

/** A card's lesser actions. The row keeps its height when empty, so that the buttons of a rail stay in line. */
export function TextActions({ actions }: { actions: readonly (TextAction | false | null)[] }) {
  return (
    <View style={styles.row}>
      {actions.map(
        (action) =>
          action && <Button key={action.label} small onStage variant="text" hitSlop={6} {...action} />,
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: space.s2,
    minHeight: 30,
    marginBottom: -6,
  },
});
