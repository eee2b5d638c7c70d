/*
 * Works out the measurements of the screen and shares them through context. `LayoutProvider` joins
 * the window's size to the rules of `computeLayout`; `useContentWidth` and `useGridColumns` start
 * from that result to tell how wide a page is and how many cells fit across it. The font scale has
 * a context of its own, so a change of text size alone leaves the layout object as it was.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { useWindowDimensions } from 'react-native';
import { FontScaleContext } from '@/ui/text/FontScaleContext';
import { computeLayout, type FormFactor, fluid, gridColumns, type ShellLayout } from '@/ui/tokens/layout';
import { SIDEBAR_NARROW_WIDTH, SIDEBAR_WIDTH } from '@/ui/tokens/metrics';
import { useSafeInsets } from './useSafeInsets';

export type ScreenLayout = ShellLayout & {
  formFactor: FormFactor;
  width: number;
  height: number;
  touch: boolean;
  /** A finger, not a mouse. */
  coarse: boolean;
  /** Side padding of page content. */
  pad: number;
};

const LayoutContext = createContext<ScreenLayout | null>(null);

export function LayoutProvider({ formFactor, children }: { formFactor: FormFactor; children: ReactNode }) {
  const { width, height, fontScale } = useWindowDimensions();
  const layout = useMemo(() => {
    const rules = computeLayout(formFactor, width);
    // Follows the shell, while `coarse` follows the form factor: with a sidebar, anything but a
    // "mac" is coarse without being `touch`.
    const touch = rules.shell === 'tab-bar';
    return {
      ...rules,
      formFactor,
      width,
      height,
      touch,
      coarse: formFactor !== 'mac',
      pad: fluid.pad(width),
    };
  }, [formFactor, width, height]);
  return (
    <LayoutContext value={layout}>
      <FontScaleContext value={fontScale}>{children}</FontScaleContext>
    </LayoutContext>
  );
}

export function useScreenLayout(): ScreenLayout {
  const layout = useContext(LayoutContext);
  // There is no default layout to fall back on, so a missing provider fails here and not as a
  // wrong size somewhere else.
  if (!layout) throw new Error('useScreenLayout outside LayoutProvider');
  return layout;
}

/** Held sideways, a phone gives its pages less than the window: its camera and buttons take the sides. */
export function useContentWidth(): number {
  const { shell, narrowSidebar, width } = useScreenLayout();
  const { left, right } = useSafeInsets();
  const clearWidth = width - left - right;
  if (shell !== 'sidebar') return clearWidth;
  return clearWidth - (narrowSidebar ? SIDEBAR_NARROW_WIDTH : SIDEBAR_WIDTH);
}

export function useGridColumns(minCellWidth = 250, gap = 12, compactColumns = 1): number {
  const { compact, pad } = useScreenLayout();
  const contentWidth = useContentWidth();
  // The content width still includes the page's side padding: 1000 with a `pad` of 30 leaves 940
  // for cells and gaps. A compact layout ignores `minCellWidth` and `gap`.
  return compact ? compactColumns : gridColumns(contentWidth - 2 * pad, minCellWidth, gap);
}
