/** `source` names the page in the reader's bar. */
export type Article = { url: string; source: string; title: string };

export type OpenArticle = (article: Article) => void;

type Story = { url: string; title: string; sources: readonly { name: string }[] };

export function articleOfStory({ url, title, sources }: Story, fallbackSource: string): Article {
  return { url, title, source: sources[0]?.name ?? fallbackSource };
}
