import { type ComponentRef, type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useKeyboardInset, useSafeInsets } from '@/ui';
import type { Step } from './flow';

const MARGIN = 24;

export function StepScroll({ step, children }: { step: Step; children: ReactNode }) {
  const insets = useSafeInsets();
  const keyboardInset = useKeyboardInset();
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null);
  const previousStep = useRef(step);

  useEffect(() => {
    // A failed import ends in a message near the end of the form, which a small screen cuts off.
    const hasImportFailed = previousStep.current === 'importing' && step === 'source';
    previousStep.current = step;
    const frame = requestAnimationFrame(() => {
      if (hasImportFailed) scroll.current?.scrollToEnd({ animated: false });
      else scroll.current?.scrollTo({ y: 0, animated: false });
    });
    return () => cancelAnimationFrame(frame);
  }, [step]);

  return (
    <ScrollView
      ref={scroll}
      keyboardShouldPersistTaps="handled"
      // When a scroll view shrinks, Android brings its focused field back into view.
      style={{ marginBottom: keyboardInset }}
      contentContainerStyle={[
        styles.content,
        {
          paddingTop: insets.top + MARGIN,
          paddingBottom: insets.bottom + MARGIN,
          paddingHorizontal: Math.max(insets.left, insets.right) + MARGIN,
        },
      ]}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
});
