/*
 * Draws a text input with its label above and, below, either the error or the hint. Focus is held
 * here because the border and the ring depend on it, and the error decides between them: without
 * one the border shows focus, with one the border takes the error colour and a ring shows focus.
 * The remaining props go straight to `TextInput`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLiveRegion } from '@/ui/feedback/useLiveRegion';
import { Text } from '@/ui/text/Text';
import { TextInput, type TextInputProps } from '@/ui/text/TextInput';
import { colors, line, semantic } from '@/ui/tokens/colors';

export type FieldProps = Omit<TextInputProps, 'style'> & {
  label: string;
  hint?: string;
  /**
   * Takes the hint's place while set; null, undefined and empty text all mean no error.
   */
  error?: string | null;
};

export function Field({ label, hint, error, ...input }: FieldProps) {
  const [isFocused, setFocused] = useState(false);
  // Called on every render, error or not, as a hook can't sit in the branch that shows the
  // message.
  const live = useLiveRegion(error, 'assertive');
  const calmBorder = isFocused ? colors.accent : line.interactive;

  // The caller's props come after the defaults, so they can change `autoCapitalize` and the like,
  // but before the focus handlers. Those would otherwise be replaced, so each one updates the
  // state and then calls the caller's.
  return (
    <View style={styles.field}>
      <Text style={styles.label}>{label}</Text>
      <TextInput
        accessibilityLabel={label}
        aria-invalid={Boolean(error)}
        autoCapitalize="none"
        autoCorrect={false}
        placeholderTextColor={colors.muted}
        {...input}
        onFocus={(event) => {
          setFocused(true);
          input.onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          input.onBlur?.(event);
        }}
        style={[
          styles.input,
          { borderColor: error ? semantic.live : calmBorder },
          isFocused && Boolean(error) && styles.focusRing,
        ]}
      />
      {error ? (
        <Text role="alert" aria-live={live} style={styles.error}>
          {error}
        </Text>
      ) : null}
      {hint && !error ? <Text style={styles.hint}>{hint}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6, marginBottom: 14 },
  label: { fontSize: 13, color: colors.muted },
  input: {
    height: 48,
    paddingHorizontal: 14,
    borderRadius: 14,
    borderWidth: 1,
    backgroundColor: 'rgba(0, 0, 0, 0.28)',
    fontSize: 15,
    color: colors.fg,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  // An outline, because the border already shows the error.
  focusRing: { outlineWidth: 2, outlineOffset: 1, outlineColor: colors.accent },
  error: { fontSize: 13, lineHeight: 18, color: colors.fg },
  hint: { fontSize: 12.5, lineHeight: 17, color: colors.muted },
});
