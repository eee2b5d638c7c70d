import { router } from 'expo-router';
import type { Tab } from '@/state';
import { IconButton, type IconButtonProps } from '@/ui';

type BackButtonProps = Partial<Omit<IconButtonProps, 'onPress'>> & { parent: Tab };

export function BackButton({ parent, ...look }: BackButtonProps) {
  return <IconButton icon="left" label="Retour" {...look} onPress={() => goBack(parent)} />;
}

/** Leads to `parent` when a link opened the app on this page, so that there is no history to go back to. */
export function goBack(parent: Tab): void {
  if (router.canGoBack()) router.back();
  else router.replace(parent);
}
