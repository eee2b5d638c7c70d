/*
 * Shows a titled row of chips from which one value is picked. The row keeps no selection itself: a
 * press hands the value to `onChange`, and the chip lights up once the parent passes that value
 * back.
 */
import { StyleSheet, View } from 'react-native';
import { Chip, ChipWrap, RowBody, space } from '@/ui';

type Choice<Value> = { label: string; value: Value };

type ChoiceRowProps<Value> = {
  title: string;
  hint?: string;
  choices: readonly Choice<Value>[];
  /** May be none of the choices. */
  value: Value;
  onChange: (value: Value) => void;
};

/**
 * Labels serve as keys, so they must differ within a row. Selection uses `===`, so object values
 * must be the same reference.
 */
export function ChoiceRow<Value>({ title, hint, choices, value, onChange }: ChoiceRowProps<Value>) {
  return (
    <View style={styles.choice}>
      <View style={styles.title}>
        <RowBody title={title} hint={hint} />
      </View>
      <ChipWrap choiceOf={title}>
        {choices.map((choice) => (
          <Chip
            key={choice.label}
            label={choice.label}
            selected={choice.value === value}
            onPress={() => onChange(choice.value)}
          />
        ))}
      </ChipWrap>
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { gap: 10, padding: space.s4, paddingTop: 10 },
  title: { flexDirection: 'row' },
});
