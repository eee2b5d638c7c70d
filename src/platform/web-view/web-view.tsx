import { useImperativeHandle, useRef } from 'react';
import { WebView } from 'react-native-webview';
import type { WebViewErrorEvent } from 'react-native-webview/lib/WebViewTypes';
import { systemClock } from '@/core/base';
import {
  CLOSE_CAMERA,
  FORGET_STORAGE,
  LEAVE_FULL_SCREEN,
  REPORT_VIEW,
  SHOWS_PAGE,
  SHOWS_VIDEO,
} from './page-scripts';
import type { HostWebView, WebPageProps } from './web-page.types';

/** The module hands whatever is not on this list to another app. */
const EVERY_ORIGIN = ['*'];

/** A page may say again and again that a video fills the screen: who insists leaves the page itself. */
const INSISTS_WITHIN_MS = 3000;

const WEB_ADDRESS = /^(https?|about|data|blob):/i;

const SIGNED_IN = {
  allowsFullscreenVideo: true,
  allowsProtectedMedia: true,
  mediaPlaybackRequiresUserAction: false,
};

// Not the module's `incognito`: it empties the app's one cookie store, which signs the user out everywhere.
const PRIVATE = { cacheEnabled: false, thirdPartyCookiesEnabled: false, saveFormDataDisabled: true };

export const webView: HostWebView = { canSeeInside: true, Page };

function Page({ ref, uri, label, isPrivate = false, script = '', ...on }: WebPageProps) {
  const view = useRef<WebView<object>>(null);
  const showsVideo = useRef(false);
  const leftVideoAt = useRef(0);

  const scripts = [CLOSE_CAMERA, REPORT_VIEW, isPrivate ? FORGET_STORAGE : '', script];

  useImperativeHandle(ref, () => ({
    navigate(move) {
      if (move === 'back') view.current?.goBack();
      else if (move === 'forward') view.current?.goForward();
      else view.current?.reload();
    },
    // The module leaves Android's back button to the app, also while a video covers it.
    leaveFullScreen() {
      const now = systemClock();
      if (!showsVideo.current || now - leftVideoAt.current < INSISTS_WITHIN_MS) return false;
      showsVideo.current = false;
      leftVideoAt.current = now;
      view.current?.injectJavaScript(LEAVE_FULL_SCREEN);
      return true;
    },
  }));

  function handleMessage(text: string) {
    if (text !== SHOWS_PAGE && text !== SHOWS_VIDEO) return on.onMessage(text);
    showsVideo.current = text === SHOWS_VIDEO;
    on.onReadable();
  }

  function handleError(event: WebViewErrorEvent) {
    // Suppresses the module's own error page.
    event.preventDefault();
    const { url, canGoBack } = event.nativeEvent;
    // Android lets a load through when the app takes over 250 ms to refuse it; another app's link then fails.
    if (!WEB_ADDRESS.test(url) && canGoBack) view.current?.goBack();
    else on.onFailure();
  }

  return (
    <WebView<object>
      ref={view}
      source={{ uri }}
      accessibilityLabel={label}
      {...(isPrivate ? PRIVATE : SIGNED_IN)}
      originWhitelist={EVERY_ORIGIN}
      setSupportMultipleWindows={false}
      javaScriptCanOpenWindowsAutomatically={false}
      geolocationEnabled={false}
      mixedContentMode="never"
      injectedJavaScriptBeforeContentLoaded={scripts.join('\n')}
      injectedJavaScriptBeforeContentLoadedForMainFrameOnly={false}
      // Android doesn't name the frame, and of web addresses it only asks about the top frame's.
      onShouldStartLoadWithRequest={({ url, isTopFrame = true }) => on.onRequest({ url, isTopFrame })}
      onNavigationStateChange={({ url, canGoBack, canGoForward, loading }) =>
        on.onNavigation({ url, canGoBack, canGoForward, loading })
      }
      onLoadEnd={() => on.onLoadEnd()}
      onMessage={({ nativeEvent }) => handleMessage(nativeEvent.data)}
      onOpenWindow={on.onNewWindow && (({ nativeEvent }) => on.onNewWindow?.(nativeEvent.targetUrl))}
      onError={handleError}
      onRenderProcessGone={() => on.onFailure()}
    />
  );
}
