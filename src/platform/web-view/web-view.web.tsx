/*
 * Shows a page in a sandboxed iframe. Of the callbacks it connects only `onLoadEnd`, and of the
 * moves it carries out only a reload; back and forward do nothing.
 */
import { useImperativeHandle, useState } from 'react';
import type { HostWebView, WebPageProps } from './web-page.types';

/** No pop-up, no download, and no way to replace the app. */
const SANDBOX = 'allow-scripts allow-same-origin allow-forms';

export const webView: HostWebView = { canSeeInside: false, Page };

function Page({ ref, uri, label, isPrivate = false, onLoadEnd }: WebPageProps) {
  const [reloads, setReloads] = useState(0);

  useImperativeHandle(ref, () => ({
    navigate(move) {
      // The count is the iframe's key: a new one makes React mount a fresh iframe, which starts
      // again at `uri`.
      if (move === 'reload') setReloads((count) => count + 1);
    },
    // The browser does that by itself.
    leaveFullScreen: () => false,
  }));

  return (
    <iframe
      key={reloads}
      src={uri}
      title={label}
      sandbox={SANDBOX}
      allow={isPrivate ? undefined : 'autoplay; encrypted-media; fullscreen'}
      referrerPolicy="no-referrer"
      onLoad={() => onLoadEnd()}
      style={{ flex: 1, width: '100%', border: 0, background: 'white' }}
    />
  );
}
