/*
 * Draws a controlled search field: the text lives with the caller, goes out through `onChangeText`
 * on each edit and comes back as `value`. The only state kept here is whether the field has focus,
 * which colours the border. The ref lets the clear button and the Escape key move focus directly.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/ui/icons/Icon';
import { frosted } from '@/ui/surfaces/paint';
import { TextInput, type TextInputHandle } from '@/ui/text/TextInput';
import { colors, line } from '@/ui/tokens/colors';
import { glass } from '@/ui/tokens/materials';
import { radius } from '@/ui/tokens/metrics';
import { Button } from './Button';

type SearchBoxProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder: string;
  /**
   * Goes to screen readers only; the hint on screen is `placeholder`.
   */
  label?: string;
  autoFocus?: boolean;
  /** Smaller, to share its line with another control. */
  dense?: boolean;
  maxLength?: number;
  onSubmit?: () => void;
};

export function SearchBox({
  value,
  onChangeText,
  placeholder,
  label = 'Rechercher',
  autoFocus = false,
  dense = false,
  maxLength,
  onSubmit,
}: SearchBoxProps) {
  const input = useRef<TextInputHandle>(null);
  // Drives the accent border, which marks focus in place of the outline that the input style sets
  // to zero width.
  const [isFocused, setFocused] = useState(false);

  function clear() {
    onChangeText('');
    // The clear button unmounts once `value` is empty, so focus goes back to the field, where
    // typing can go on.
    input.current?.focus();
  }

  return (
    <View style={[styles.box, dense && styles.denseBox, isFocused && styles.focused]}>
      <Icon name="search" size={dense ? 18 : undefined} color={colors.muted} />
      <TextInput
        ref={input}
        accessibilityLabel={label}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={colors.muted}
        autoFocus={autoFocus}
        maxLength={maxLength}
        autoCorrect={false}
        autoCapitalize="none"
        enterKeyHint="search"
        inputMode="search"
        onSubmitEditing={() => onSubmit?.()}
        onKeyPress={({ nativeEvent }) => {
          // Dropping focus runs `onBlur`, which resets the border. This handler leaves the text
          // alone.
          if (nativeEvent.key === 'Escape') input.current?.blur();
        }}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.input, dense && styles.denseInput]}
      />
      {value !== '' && <Button variant="text" label="Effacer" hitSlop={10} onPress={clear} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    ...frosted(glass.thin),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 54,
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: line.interactive,
  },
  denseBox: { gap: 8, height: 44, paddingHorizontal: 14 },
  denseInput: { fontSize: 15 },
  focused: { borderColor: colors.accent },
  input: {
    flex: 1,
    minWidth: 0,
    height: '100%',
    padding: 0,
    fontSize: 18,
    color: colors.fg,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
