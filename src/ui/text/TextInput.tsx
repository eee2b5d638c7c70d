import { type ComponentProps, type ComponentRef, useLayoutEffect, useState } from 'react';
import { TextInput as NativeTextInput } from 'react-native';
import { useCappedScale } from './useCappedScale';

export type TextInputProps = ComponentProps<typeof NativeTextInput>;
export type TextInputHandle = ComponentRef<typeof NativeTextInput>;

export function TextInput({ value, onChangeText, ...input }: TextInputProps) {
  // Inside a layer the caller's new value arrives one render late. The input would put the old text back in
  // between, losing the caret and the word being composed, so the typed text is kept for that render.
  const [typed, setTyped] = useState<string | null>(null);
  useLayoutEffect(() => {
    if (typed !== null) setTyped(null);
  }, [typed]);

  return (
    <NativeTextInput
      {...useCappedScale(input)}
      value={typed ?? value}
      onChangeText={(text) => {
        if (value !== undefined) setTyped(text);
        onChangeText?.(text);
      }}
    />
  );
}
