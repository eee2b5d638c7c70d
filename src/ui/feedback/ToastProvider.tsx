import { createContext, type ReactNode, useCallback, useContext, useEffect, useState } from 'react';
import { usePresence } from '@/ui/motion/usePresence';
import { EXIT_PRESENCE_MS, motion } from '@/ui/tokens/motion';
import { haptic } from './haptics';
import { type ShownToast, ToastPill, type ToastTone } from './ToastPill';

export type Toast = (message: string, tone?: ToastTone) => void;

const ToastContext = createContext<Toast>(() => undefined);

export function ToastProvider({ children }: { children: ReactNode }) {
  const [shown, setShown] = useState<ShownToast | null>(null);
  const isPresent = usePresence(shown?.visible ?? false, EXIT_PRESENCE_MS);

  const toast = useCallback<Toast>((message, tone = 'ok') => {
    if (tone === 'error') haptic('warning');
    setShown({ message, tone, visible: true });
  }, []);

  useEffect(() => {
    if (!shown?.visible) return;
    const lifetimeMs = motion.toastLifetime * (shown.tone === 'error' ? 2 : 1);
    const hide = () => setShown((latest) => (latest === shown ? { ...shown, visible: false } : latest));
    const timer = setTimeout(hide, lifetimeMs);
    return () => clearTimeout(timer);
  }, [shown]);

  return (
    <ToastContext value={toast}>
      {children}
      {isPresent && shown && <ToastPill {...shown} />}
    </ToastContext>
  );
}

export function useToast(): Toast {
  return useContext(ToastContext);
}
