/*
 * Shows one short message at a time over the app. Calling the function from `useToast` stores a
 * new toast object; an effect then times it and marks it as not visible, and `usePresence` keeps
 * the pill mounted for its exit. Apart from that, `useToastsUnder` reports how far down a banner
 * reaches, which is passed to the pill and answers `useHasBanner`.
 */
import { createContext, type ReactNode, useCallback, useContext, useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';
import { usePresence } from '@/ui/motion/usePresence';
import { EXIT_PRESENCE_MS, motion } from '@/ui/tokens/motion';
import { haptic } from './haptics';
import { type ShownToast, ToastPill, type ToastTone } from './ToastPill';

export type Toast = (message: string, tone?: ToastTone) => void;

/**
 * Outside the provider, a call does nothing and raises no error.
 */
const ToastContext = createContext<Toast>(() => undefined);
const BannerContext = createContext({ bottom: 0, reserve: (_bottom: number): void => undefined });

export function ToastProvider({ children }: { children: ReactNode }) {
  const [shown, setShown] = useState<ShownToast | null>(null);
  const [bannerBottom, setBannerBottom] = useState(0);
  const isPresent = usePresence(shown?.visible ?? false, EXIT_PRESENCE_MS);

  const toast = useCallback<Toast>((message, tone = 'ok') => {
    if (tone === 'error') haptic('warning');
    // Android announces what changes in a live region, not one that appears with its text.
    AccessibilityInfo.announceForAccessibility(message);
    // A new object each time, so the same message raised twice starts its full time again.
    setShown({ message, tone, visible: true });
  }, []);

  useEffect(() => {
    if (!shown?.visible) return;
    const lifetimeMs = motion.toastLifetime * (shown.tone === 'error' ? 2 : 1);
    // A toast raised in the meantime is another object and is left alone. The message and tone
    // stay, for the pill to show while it leaves.
    const hide = () => setShown((latest) => (latest === shown ? { ...shown, visible: false } : latest));
    const timer = setTimeout(hide, lifetimeMs);
    return () => clearTimeout(timer);
  }, [shown]);

  return (
    <ToastContext value={toast}>
      <BannerContext value={{ bottom: bannerBottom, reserve: setBannerBottom }}>{children}</BannerContext>
      {isPresent && shown && <ToastPill {...shown} bannerBottom={bannerBottom} />}
    </ToastContext>
  );
}

export function useToast(): Toast {
  return useContext(ToastContext);
}

/** Toasts go under a banner that reaches `bottom` from the window's top; 0 while there is none. */
export function useToastsUnder(bottom: number): void {
  const { reserve } = useContext(BannerContext);
  useEffect(() => {
    reserve(bottom);
    // There is one shared number, so this suits one banner at a time: the last report wins, and
    // any caller that unmounts sets it back to 0.
    return () => reserve(0);
  }, [reserve, bottom]);
}

/** Whether a banner covers the top of the window. */
export function useHasBanner(): boolean {
  return useContext(BannerContext).bottom > 0;
}
