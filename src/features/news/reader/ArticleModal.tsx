/*
 * Shows one article in a web window, under a bar that closes or reloads it. `load` holds what the
 * web view was asked to open, `page` what it last reported to show: a link followed within the
 * site changes `page` only, whereas a reload, a retry or an accepted link to another site starts a
 * new load. The count of ads beside the host belongs to the current page and restarts with it.
 */
import { useState } from 'react';
import { counted, withDe } from '@/core/base';
import { partnerHost, WebBar, WebFailure, WebWindow } from '@/features/partners';
import { IconButton, useBackPress } from '@/ui';
import { ArticleWebView } from './ArticleWebView';
import type { Article } from './article';
import { useAdsTally } from './useAdsTally';

export function ArticleModal({ article, onClose }: { article: Article; onClose(): void }) {
  const tally = useAdsTally();
  // Each load gets a web view of its own, so that even the address it already has loads again.
  const [load, setLoad] = useState({ uri: article.url, count: 0, hasFailed: false });
  const [page, setPage] = useState({ url: article.url, blocked: 0 });
  useBackPress(true, onClose);

  // The tally expects a 0 at the start of each page, so this call and the reset of `blocked` go
  // together.
  function startPage(url: string) {
    tally(0);
    setPage({ url, blocked: 0 });
  }

  function startLoad(uri: string) {
    startPage(uri);
    setLoad(({ count }) => ({ uri, count: count + 1, hasFailed: false }));
  }

  // `count` is the page's own running number and isn't shown: the label grows by one for each
  // message the tally accepts.
  function countAds(count: number) {
    if (tally(count)) setPage((last) => ({ ...last, blocked: last.blocked + 1 }));
  }

  // Goes back to the article itself, not to the page reached since.
  const reload = () => startLoad(article.url);
  const ads = page.blocked > 0 ? `  ·  ${counted(page.blocked, 'pub')}` : '';

  return (
    <WebWindow label={`Article ${withDe(article.source)} dans Ivro`} entrance="slide">
      <WebBar
        title={article.source}
        host={partnerHost(page.url) + ads}
        leading={<IconButton icon="left" label="Revenir aux actus" onPress={onClose} />}
        trailing={<IconButton icon="refresh" label="Recharger l’article" onPress={reload} />}
      />
      {load.hasFailed ? (
        <WebFailure
          title="L’article n’a pas pu s’afficher."
          text="Vous restez dans Ivro. Réessayez dans un instant."
          onRetry={reload}
        />
      ) : (
        <ArticleWebView
          key={load.count}
          uri={load.uri}
          title={article.source}
          onFailure={() => setLoad((last) => ({ ...last, hasFailed: true }))}
          onStay={startLoad}
          onPage={startPage}
          onAdsBlocked={countAds}
        />
      )}
    </WebWindow>
  );
}
