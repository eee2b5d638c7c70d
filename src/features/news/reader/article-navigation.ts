import { parseUrl } from '@/core/base';
import { AD_COUNT_PREFIX, isAdHost } from '@/core/cloud';

export type ArticleRequest = {
  url: string;
  /** The address of the page that is shown. */
  current: string;
  isTopFrame: boolean;
  /** False until a load has ended or the user touches the page: the first load may redirect anywhere. */
  settled: boolean;
  blockAds: boolean;
};

const LOCAL_SCHEMES = ['about:', 'data:', 'blob:'];
const WEB_SCHEMES = ['https:', 'http:'];

export function articleNavigation(request: ArticleRequest): 'allow' | 'block' | 'confirm' {
  const { url, current, isTopFrame, settled, blockAds } = request;
  const target = parseUrl(url);
  if (!target) return 'block';
  if (LOCAL_SCHEMES.includes(target.protocol)) return 'allow';
  if (!WEB_SCHEMES.includes(target.protocol)) return 'block';
  if (blockAds && isAdHost(target.hostname)) return 'block';
  if (!isTopFrame || !settled) return 'allow';
  return siteOf(url) === siteOf(current) ? 'allow' : 'confirm';
}

/** The running count that a page's message reports; null for any other message. */
export function adCountOf(message: string): number | null {
  if (!message.startsWith(AD_COUNT_PREFIX)) return null;
  const count = Number(message.slice(AD_COUNT_PREFIX.length));
  return Number.isFinite(count) ? count : null;
}

/** A jump to an anchor stays on the page. */
export function isSamePage(a: string, b: string): boolean {
  return a.split('#')[0] === b.split('#')[0];
}

function siteOf(url: string): string | undefined {
  return parseUrl(url)
    ?.hostname.toLowerCase()
    .replace(/^www\./, '');
}
