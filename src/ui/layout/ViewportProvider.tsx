import {
  type ComponentRef,
  createContext,
  type ReactNode,
  type RefObject,
  useCallback,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { Dimensions, type View } from 'react-native';
import { useScreenLayout } from './ScreenLayout';
import { createViewportSource, isOnScreen, type Viewport, type ViewportSource } from './viewport';

export type ViewHandle = ComponentRef<typeof View>;

const ViewportContext = createContext<Viewport | null>(null);

export function useViewportSource(): ViewportSource {
  const [source] = useState(createViewportSource);
  // The page's own layout may be reported before the window's new height, which decides what is on screen.
  const { height } = useScreenLayout();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the height only says when.
  useEffect(() => source.notify(), [source, height]);
  return source;
}

export function ViewportProvider({ viewport, children }: { viewport: Viewport; children: ReactNode }) {
  return <ViewportContext value={viewport}>{children}</ViewportContext>;
}

/** Whether the view is on screen; with `once`, whether it ever was. Call `onLayout` from the view's own. */
export function useInViewport(ref: RefObject<ViewHandle | null>, once = false) {
  const viewport = useContext(ViewportContext);
  const [inView, setInView] = useState(viewport === null);
  const isLatched = useRef(once && inView);

  const measure = useCallback(() => {
    if (isLatched.current) return;
    ref.current?.measureInWindow((_left, top, _width, height) => {
      if (isLatched.current) return;
      const isVisible = isOnScreen(top, height, Dimensions.get('window').height);
      isLatched.current = once && isVisible;
      setInView(isVisible);
    });
  }, [ref, once]);

  useEffect(() => viewport?.subscribe(measure), [viewport, measure]);

  return { inView, onLayout: measure };
}
