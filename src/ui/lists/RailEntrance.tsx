import {
  type ComponentProps,
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { View } from 'react-native';
import { useInViewport, type ViewHandle } from '@/ui/layout/ViewportProvider';
import { EnterItem } from '@/ui/motion/EnterItem';
import { entranceWindow } from '@/ui/motion/motion-plan';

const EntranceContext = createContext({ go: true, played: true });

/**
 * The frame of a rail, whose cards enter when it first comes on screen. That happens in the middle of a
 * scroll, so they are notified through a context: neither the list nor the cards re-render.
 */
export function RailFrame({ children, ...view }: ComponentProps<typeof View>) {
  const frame = useRef<ViewHandle>(null);
  const { inView, onLayout } = useInViewport(frame, true);
  const played = usePlayed(inView);
  return (
    <View {...view} ref={frame} onLayout={onLayout}>
      <EntranceContext value={{ go: inView, played }}>{children}</EntranceContext>
    </View>
  );
}

export function RailEntrance({ index, children }: { index: number; children: ReactNode }) {
  return (
    <EnterItem index={index} {...useContext(EntranceContext)}>
      {children}
    </EnterItem>
  );
}

function usePlayed(inView: boolean): boolean {
  const [played, setPlayed] = useState(false);
  useEffect(() => {
    if (!inView) return;
    const timer = setTimeout(() => setPlayed(true), entranceWindow());
    return () => clearTimeout(timer);
  }, [inView]);
  return played;
}
