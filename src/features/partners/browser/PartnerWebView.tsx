/*
 * Shows a partner's page in a WebStage and decides which addresses may open there. Page requests
 * and new windows both go through isInAppUrl, so an address with another scheme gets false. A
 * message from the page closes the view when it equals CLOSE_MESSAGE, which the injected script
 * posts on Escape.
 */
import type { Ref } from 'react';
import type { WebPageController as PartnerWebController } from '@/platform';
import { isInAppUrl, type PartnerNavState } from './partner-navigation';
import { CLOSE_MESSAGE, STAY_IN_APP_BOOTSTRAP } from './stay-in-app-script';
import { WebStage } from './WebStage';

type PartnerWebViewProps = {
  uri: string;
  name: string;
  controller: Ref<PartnerWebController>;
  onFailure(): void;
  /** The page asked for a new window at this address. */
  onStay(url: string): void;
  onClose(): void;
  onNavigation(report: Partial<PartnerNavState>): void;
};

/**
 * `reports` carries onFailure and onNavigation to WebStage unchanged.
 */
export function PartnerWebView({ uri, name, controller, onStay, onClose, ...reports }: PartnerWebViewProps) {
  return (
    <WebStage
      ref={controller}
      uri={uri}
      label={name}
      script={STAY_IN_APP_BOOTSTRAP}
      onRequest={({ url }) => isInAppUrl(url)}
      onNewWindow={(url) => isInAppUrl(url) && onStay(url)}
      onMessage={(text) => text === CLOSE_MESSAGE && onClose()}
      {...reports}
    />
  );
}
