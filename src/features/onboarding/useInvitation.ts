import { type Href, useGlobalSearchParams, usePathname } from 'expo-router';

const INVITED_PAGES = ['/sync', '/pronostics'];

/** The page that a pairing or room link has opened under the first run. */
export function useInvitation(): Href | null {
  const pathname = usePathname();
  const params = useGlobalSearchParams();
  return INVITED_PAGES.includes(pathname) ? { pathname, params } : null;
}
