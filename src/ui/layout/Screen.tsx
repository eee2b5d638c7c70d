import type { ComponentProps } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useContentInsets } from './ContentInsets';
import { useKeyboardInset } from './useKeyboardInset';
import { useViewportSource, ViewportProvider } from './ViewportProvider';

const PAGE_SCROLL_THROTTLE_MS = 100;

export type ScreenProps = Omit<
  ComponentProps<typeof ScrollView>,
  'style' | 'contentContainerStyle' | 'keyboardShouldPersistTaps'
>;

/** The scroll container of a page. It is transparent: the ambient backdrop shows through. */
export function Screen({ children, ...scroll }: ScreenProps) {
  const { top, bottom } = useContentInsets();
  const keyboardInset = useKeyboardInset();
  const { viewport, notify } = useViewportSource();

  return (
    <ScrollView
      scrollEventThrottle={PAGE_SCROLL_THROTTLE_MS}
      {...scroll}
      // When a scroll view shrinks, Android brings its focused field back into sight.
      style={[styles.screen, { marginBottom: keyboardInset }]}
      contentContainerStyle={{ paddingTop: top, paddingBottom: bottom }}
      keyboardShouldPersistTaps="handled"
      onScroll={(event) => {
        notify();
        scroll.onScroll?.(event);
      }}
      onMomentumScrollEnd={(event) => {
        notify();
        scroll.onMomentumScrollEnd?.(event);
      }}
      onLayout={(event) => {
        notify();
        scroll.onLayout?.(event);
      }}
      // Content that comes or goes above a view moves it on screen without any scrolling.
      onContentSizeChange={(width, height) => {
        notify();
        scroll.onContentSizeChange?.(width, height);
      }}
    >
      <ViewportProvider viewport={viewport}>{children}</ViewportProvider>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
});
