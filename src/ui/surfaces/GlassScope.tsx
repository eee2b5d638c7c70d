import { BlurTargetView } from 'expo-blur';
import { createContext, type ReactNode, type RefObject, useContext, useRef } from 'react';
import { Platform, type StyleProp, type ViewStyle } from 'react-native';
import type { ViewHandle } from '@/ui/layout/ViewportProvider';
import { type GlassBlurMode, glassBlurMode } from './paint';

export type TargetSlot = RefObject<ViewHandle | null>;

const API_LEVEL = Platform.OS === 'android' ? Platform.Version : undefined;

const SlotContext = createContext<TargetSlot | undefined>(undefined);
const InsideTargetContext = createContext(false);

export function GlassScope({ children }: { children: ReactNode }) {
  const slot = useRef<ViewHandle>(null);
  return <SlotContext value={slot}>{children}</SlotContext>;
}

/** What the scope's glass blurs. Mount it before that glass, which looks for it once. */
export function GlassTarget({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const slot = useContext(SlotContext);
  return (
    <BlurTargetView ref={slot} style={style}>
      <InsideTargetContext value>{children}</InsideTargetContext>
    </BlurTargetView>
  );
}

export function useGlassPlace(): { mode: GlassBlurMode; target: TargetSlot | undefined } {
  const target = useContext(SlotContext);
  const insideTarget = useContext(InsideTargetContext);
  // The browser stands in for the phone, so it blurs where the phone does and nowhere else.
  const mode = glassBlurMode({
    os: 'android',
    hasTarget: target !== undefined,
    insideTarget,
    apiLevel: API_LEVEL,
  });
  return { mode, target };
}

export function useGlassLive(): boolean {
  return useGlassPlace().mode !== 'none';
}
