import { DEEP_LINK_SCHEME, parseDeepLink, pathOfLink, routeForTarget } from '@/state';

/** No system hands links to a browser: there one is typed after the host's address, as "/ivro://film/abc". */
export function routeOfTypedLink(href: string): string | null {
  const link = href.slice(1).replace(/%3A/i, ':');
  if (!link.toLowerCase().startsWith(`${DEEP_LINK_SCHEME}:`)) return null;
  const target = parseDeepLink(link);
  return target ? routeForTarget(target) : `/${pathOfLink(link)}`;
}
