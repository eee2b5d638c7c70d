/*
 * Shows the open partner service in a window over the app, with a bar of controls above its web
 * page. The provider's `current` says which service is open, and ServiceVisit holds the state of
 * one visit: the failure flag, the page that replaced the start address and the last navigation
 * state. Reports from the web view pass through nextNav to the bar and the back button, while
 * commands go the other way through the controller ref.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ServiceMark } from '@/features/partners/logos/ServiceLogos';
import type { PartnerService } from '@/features/partners/partner-services';
import type { WebPageController } from '@/platform';
import {
  colors,
  EXIT_PRESENCE_MS,
  IconButton,
  line,
  space,
  useBackPress,
  useLastKnown,
  usePresence,
} from '@/ui';
import { usePartnerBrowse } from './PartnerBrowseProvider';
import { PartnerWebView } from './PartnerWebView';
import {
  backIntent,
  INITIAL_NAV,
  nextNav,
  type PartnerPage,
  pageUrl,
  partnerHost,
} from './partner-navigation';
import { WebFailure } from './WebStage';
import { WebBar, WebWindow } from './WebWindow';

/** The window of the partner service that is open. */
export function ServiceBrowse() {
  const { current, reloadKey } = usePartnerBrowse();
  const isPresent = usePresence(current !== null, EXIT_PRESENCE_MS);
  // The last service stays rendered while the window fades out.
  const service = useLastKnown(current);
  if (!isPresent || !service) return null;

  // A different service or a new reloadKey changes the key, so ServiceVisit mounts afresh: no
  // failure, no replaced page, INITIAL_NAV again.
  return (
    <WebWindow label={`${service.name} dans Ivro`} entrance="fade" isLeaving={!current}>
      <ServiceVisit key={`${service.id}:${reloadKey}`} service={service} />
    </WebWindow>
  );
}

function ServiceVisit({ service }: { service: PartnerService }) {
  const { current, close, reload } = usePartnerBrowse();
  const [hasFailed, setFailed] = useState(false);
  const [page, setPage] = useState<PartnerPage | null>(null);
  const [nav, setNav] = useState(INITIAL_NAV);
  // Null while WebFailure stands in for the web view, hence the `?.` on the calls.
  const controller = useRef<WebPageController>(null);
  const uri = pageUrl(page, service);
  // The history is lost with the failed view. Without this, the back button would do nothing.
  const history = hasFailed ? INITIAL_NAV : nav;

  const goBack = () => controller.current?.navigate('back');
  // Back takes the first step that applies: leave full screen, go back in the page's history,
  // close the window. The condition is false once `current` is null, while the window is still
  // fading out.
  useBackPress(current !== null, () => {
    if (controller.current?.leaveFullScreen()) return;
    if (backIntent(history) === 'page') goBack();
    else close();
  });

  // The bar shows the host of the service's start address until a first report brings a url. After
  // a failure no web view is left to refresh, so the button asks the provider to reload, as the
  // retry button does.
  return (
    <>
      <WebBar
        title={service.name}
        host={partnerHost(nav.url ?? service.url)}
        leading={
          <>
            <IconButton icon="x" label="Fermer et revenir à Ivro" onPress={close} />
            <IconButton
              icon="left"
              label="Page précédente"
              disabled={!history.canGoBack}
              color={history.canGoBack ? colors.fg : line.interactive}
              onPress={goBack}
            />
            {history.canGoForward && (
              <IconButton
                icon="right"
                label="Page suivante"
                onPress={() => controller.current?.navigate('forward')}
              />
            )}
          </>
        }
        trailing={
          <View style={styles.trailing}>
            <ServiceMark service={service} />
            <IconButton
              icon="refresh"
              label="Actualiser la page"
              onPress={() => (hasFailed ? reload() : controller.current?.navigate('reload'))}
            />
          </View>
        }
      />
      {hasFailed ? (
        <WebFailure
          title="Ce service n’a pas pu s’afficher."
          text="Il reste dans Ivro. Réessayez dans un instant."
          onRetry={reload}
        />
      ) : (
        <PartnerWebView
          key={uri}
          uri={uri}
          name={service.name}
          controller={controller}
          onFailure={() => setFailed(true)}
          onStay={(url) => setPage({ id: service.id, url })}
          onClose={close}
          onNavigation={(report) => setNav((last) => nextNav(last, report))}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  trailing: { flexDirection: 'row', alignItems: 'center', gap: space.s1 },
});
