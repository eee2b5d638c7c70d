import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';

/**
 * The browser reports a layout a moment late, to the handler that the cell had at the time. The cell may
 * have moved since, and the list throws when it hears of an index that it no longer has.
 */
export function ListCell({ onLayout, index: _, ...view }: ComponentProps<typeof View> & { index: number }) {
  const latest = useRef(onLayout);
  useLayoutEffect(() => {
    latest.current = onLayout;
  }, [onLayout]);
  return <View {...view} onLayout={(event) => latest.current?.(event)} />;
}
