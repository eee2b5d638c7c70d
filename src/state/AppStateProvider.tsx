/*
 * Builds the app runtime on the first render, starts it in an effect and hands its context to the
 * tree. The state lives outside React: `useSyncExternalStore` draws again when the runtime
 * replaces its context object.
 */
import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { Linking, Platform } from 'react-native';
import type { Preferences } from '@/core/base';
import type { IvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import { confirmDialog, haptic, useToast } from '@/ui';
import { AppContextSlot } from './app-context';
import { createAppRuntime } from './app-runtime';
import { foreground, isUserBusy, online } from './background/device-signals';
import { place } from './navigation/place';
import { navigate } from './navigation/routes';

const openSettings = Platform.OS === 'web' ? null : () => Linking.openSettings();

type AppStateProviderProps = {
  platform: HostPlatform;
  services: IvroServices;
  initialPrefs: Preferences;
  children: ReactNode;
};

/** Mounted once per boot, under the `ToastProvider`: it keeps the props of its first render. */
export function AppStateProvider({ children, ...booted }: AppStateProviderProps) {
  const toast = useToast();
  // The function form keeps one runtime for all renders; a direct call would build another each
  // time.
  const [{ context, start }] = useState(() =>
    createAppRuntime({
      ...booted,
      online,
      foreground,
      place,
      isUserBusy,
      toast,
      haptic,
      navigate,
      confirm: confirmDialog,
      openSettings,
    }),
  );
  // `start` returns the function that stops the runtime, which React calls on unmount.
  useEffect(start, [start]);
  const app = useSyncExternalStore(context.subscribe, context.get);
  return <AppContextSlot value={app}>{children}</AppContextSlot>;
}
