import type { ComponentType, Ref } from 'react';

export type WebPageRequest = { url: string; isTopFrame: boolean };

export type WebPageReport = { url: string; canGoBack: boolean; canGoForward: boolean; loading: boolean };

export type WebPageController = {
  navigate(move: 'back' | 'forward' | 'reload'): void;
  /** Brings the page back when one of its videos fills the screen; false when none does. */
  leaveFullScreen(): boolean;
};

export type WebPageProps = {
  uri: string;
  label: string;
  /** Keeps as little of the visit as the host allows, and lets no video start by itself. */
  isPrivate?: boolean;
  /** Runs before the content of each page. */
  script?: string;
  ref?: Ref<WebPageController>;
  /** Called before each navigation. A refused address is never handed to another app. */
  onRequest(request: WebPageRequest): boolean;
  onNavigation(report: WebPageReport): void;
  /** The page can be read. `onLoadEnd` also waits for its last picture, which may never come. */
  onReadable(): void;
  onLoadEnd(): void;
  onMessage(text: string): void;
  onNewWindow?(url: string): void;
  /** The page could not be reached, or its process is gone. An HTTP error status is not a failure. */
  onFailure(): void;
};

export type HostWebView = {
  /** False for a browser's frame: it runs no script, reports only `onLoadEnd`, and a site may refuse it. */
  canSeeInside: boolean;
  Page: ComponentType<WebPageProps>;
};
