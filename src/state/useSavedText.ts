import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useForeground } from './followed-values';
import { useOnReturn } from './returns';
import { useIsCovered } from './ScreenScope';

/**
 * The props of a field that saves when editing ends, and also when its page or the app is left: neither takes
 * the focus away first. It then shows `stored` again; with `keepsTyped`, only once the page is opened again.
 */
export function useSavedText(
  stored: string,
  save: (text: string) => Promise<unknown>,
  { keepsTyped = false } = {},
) {
  const [typed, setTyped] = useState<string | null>(null);
  const unsaved = useRef<string | null>(null);
  const isCovered = useIsCovered();
  const isInForeground = useForeground();

  function commit(): void {
    const text = unsaved.current;
    if (text === null) return;
    unsaved.current = null;
    void save(text).then(() => {
      if (!keepsTyped && unsaved.current === null) setTyped(null);
    });
  }

  const onLeave = useEffectEvent(commit);
  useEffect(() => (isInForeground && !isCovered ? () => onLeave() : undefined), [isInForeground, isCovered]);
  useOnReturn(() => setTyped(null));

  return {
    value: typed ?? stored,
    onChangeText(text: string) {
      unsaved.current = text;
      setTyped(text);
    },
    onBlur: commit,
    onSubmitEditing: commit,
  };
}
