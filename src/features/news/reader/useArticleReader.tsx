import { type ReactNode, useEffect, useState } from 'react';
import { safeLink } from '@/core/cloud';
import { door, useIsCovered } from '@/state';
import { ArticleModal } from './ArticleModal';
import type { Article, OpenArticle } from './article';

/** The caller renders `reader` last. `open` does nothing for a link that isn't safe. */
export function useArticleReader(): { open: OpenArticle; reader: ReactNode } {
  const [article, setArticle] = useState<Article | null>(null);
  // The reader would hide the screen that took its owner's place, or whatever a link or a notification opens.
  if (useIsCovered() && article) setArticle(null);
  useEffect(() => door.onEnter(() => setArticle(null)), []);

  return {
    open(wanted) {
      const url = safeLink(wanted.url);
      if (url) setArticle({ ...wanted, url });
    },
    reader: article && <ArticleModal key={article.url} article={article} onClose={() => setArticle(null)} />,
  };
}
