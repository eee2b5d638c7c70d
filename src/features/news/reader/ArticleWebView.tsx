/*
 * Hosts the article's page and decides which of its requests go ahead. `judge` answers each
 * request, `follow` notes the page that is then shown, and `count` reads the messages that report
 * ads. They share refs rather than state, so the next callback sees a change without waiting for a
 * render.
 */
import { useRef } from 'react';
import { buildAdBlockScript } from '@/core/cloud';
import { partnerHost, WebStage } from '@/features/partners';
import type { WebPageReport, WebPageRequest } from '@/platform';
import { useApp } from '@/state';
import { confirmDialog } from '@/ui';
import { adCountOf, articleNavigation, isSamePage } from './article-navigation';

type ArticleWebViewProps = {
  uri: string;
  title: string;
  onFailure(): void;
  /** The user agreed to follow this link to another site. */
  onStay(link: string): void;
  /** A page other than `uri`, or than the last one reported, is now shown. */
  onPage(url: string): void;
  onAdsBlocked(count: number): void;
};

export function ArticleWebView({ uri, title, onFailure, onStay, onPage, onAdsBlocked }: ArticleWebViewProps) {
  const blockAds = useApp().prefs.adBlock;
  const current = useRef(uri);
  // Turns true once and stays so; a new load starts from false again because `ArticleModal` mounts
  // a new component for it.
  const settled = useRef(false);
  const refused = useRef<string | null>(null);

  const settle = () => {
    settled.current = true;
  };

  function judge(request: WebPageRequest): boolean {
    const verdict = articleNavigation({
      ...request,
      current: current.current,
      settled: settled.current,
      blockAds,
    });
    // `judge` must answer at once, so the link is refused first. If the user then agrees, `onStay`
    // lets the caller open it as a new load.
    if (verdict === 'confirm') void askToLeave(request.url).then((agrees) => agrees && onStay(request.url));
    if (verdict !== 'allow') refused.current = request.url;
    return verdict === 'allow';
  }

  function follow({ url, loading }: WebPageReport) {
    // Android ends a refused redirect with a finished load of its target, which was never shown.
    const wasNeverShown = url === refused.current && !loading;
    // A repeated report or a jump to an anchor stops here too, which keeps the caller from
    // restarting the page's count of ads.
    if (wasNeverShown || isSamePage(url, current.current)) return;
    // Later requests are compared with this page's site, so its own links pass without a question.
    current.current = url;
    onPage(url);
  }

  function count(message: string) {
    const blocked = adCountOf(message);
    if (blockAds && blocked !== null) onAdsBlocked(blocked);
  }

  return (
    <WebStage
      isPrivate
      uri={uri}
      label={title}
      script={blockAds ? buildAdBlockScript() : undefined}
      onRequest={judge}
      onNavigation={follow}
      onLoadEnd={settle}
      onTouch={settle}
      onMessage={count}
      onFailure={onFailure}
    />
  );
}

function askToLeave(link: string): Promise<boolean> {
  return confirmDialog({
    title: 'Ouvrir ce lien ?',
    message: `Il mène vers ${partnerHost(link)}, un autre site.`,
    accept: 'Ouvrir',
    cancel: 'Annuler',
  });
}
