/*
 * Turns the parameters of a pairing link into a join sheet that opens directly on the
 * confirmation, or into an error block when they hold no valid code. Closing the sheet and joining
 * both end on the settings page.
 */
import { router } from 'expo-router';
import { PageFrame } from '@/features/page';
import { syncFor, useApp, useIsCovered } from '@/state';
import { StateBlock, useToast } from '@/ui';
import { JOINED_MESSAGE, JoinDeviceSheet } from './JoinDeviceSheet';
import { codeFromLinkParams } from './link-params';

/** The page that a pairing link opens. */
export function SyncLink({ params }: { params: Record<string, unknown> }) {
  const { platform, services, refresh } = useApp();
  const { service, scheduler } = syncFor(platform, services);
  const toast = useToast();
  // The sheet is hidden while the page is covered. When it shows again, the join flow starts over
  // from the link's code.
  const isCovered = useIsCovered();
  const code = codeFromLinkParams(params);
  // Replaces the route, so going back doesn't return to a link that was already handled.
  const leave = () => router.replace('/settings');

  function finish(): void {
    toast(JOINED_MESSAGE);
    // The page is left without waiting for this first synchronisation; the app's data is refreshed
    // once it ends.
    void scheduler.trigger('manual').then(refresh);
    leave();
  }

  return (
    <PageFrame title="Mes appareils" parent="/settings">
      {code ? (
        <JoinDeviceSheet
          visible={!isCovered}
          service={service}
          initialCode={code}
          onClose={leave}
          onJoined={finish}
        />
      ) : (
        <StateBlock
          icon="alert"
          title="Lien d’appairage invalide"
          text="Affichez un nouveau QR code sur votre autre appareil."
        />
      )}
    </PageFrame>
  );
}
