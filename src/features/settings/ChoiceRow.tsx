import { StyleSheet, View } from 'react-native';
import { Chip, ChipWrap, Row, RowBody, space } from '@/ui';

type Choice<Value> = { label: string; value: Value };

type ChoiceRowProps<Value> = {
  title: string;
  hint?: string;
  choices: readonly Choice<Value>[];
  /** May be none of the choices. */
  value: Value;
  onChange: (value: Value) => void;
};

export function ChoiceRow<Value>({ title, hint, choices, value, onChange }: ChoiceRowProps<Value>) {
  return (
    <>
      <Row>
        <RowBody title={title} hint={hint} />
      </Row>
      <View style={styles.chips}>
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
    </>
  );
}

const styles = StyleSheet.create({
  chips: { paddingHorizontal: space.s4, paddingBottom: space.s4 },
});
