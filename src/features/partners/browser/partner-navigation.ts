/*
 * Holds the rules for browsing a partner as pure functions: which addresses stay in the app, how
 * navigation reports add up, what back means and which address to load. The components keep the
 * state and pass it in.
 */
import { parseUrl } from '@/core/base';
import type { PartnerService } from '@/features/partners/partner-services';

export type PartnerNavState = {
  url: string | null;
  canGoBack: boolean;
  canGoForward: boolean;
  loading: boolean;
};

/** What a service shows in place of its start address. */
export type PartnerPage = { id: string; url: string };

export const INITIAL_NAV: PartnerNavState = {
  url: null,
  canGoBack: false,
  canGoForward: false,
  loading: true,
};

const IN_APP_SCHEMES = ['https:', 'http:', 'about:', 'data:', 'blob:'];

/**
 * An address that parseUrl cannot read has no protocol to match, so it is refused.
 */
export function isInAppUrl(url: string): boolean {
  return IN_APP_SCHEMES.includes(parseUrl(url)?.protocol ?? '');
}

/**
 * The port stays, and text that is not an address comes back as it is.
 */
export function partnerHost(url: string): string {
  return parseUrl(url)?.host.replace(/^www\./, '') ?? url;
}

/** Returns `previous` itself when the report changes nothing. */
export function nextNav(previous: PartnerNavState, report: Partial<PartnerNavState>): PartnerNavState {
  // `??` lets a reported false through; a missing field, or a null url, keeps the previous value.
  const next = {
    url: report.url ?? previous.url,
    canGoBack: report.canGoBack ?? previous.canGoBack,
    canGoForward: report.canGoForward ?? previous.canGoForward,
    loading: report.loading ?? previous.loading,
  };
  // With the same object back, React can skip the render.
  const isSame =
    next.url === previous.url &&
    next.canGoBack === previous.canGoBack &&
    next.canGoForward === previous.canGoForward &&
    next.loading === previous.loading;
  return isSame ? previous : next;
}

export function backIntent({ canGoBack }: PartnerNavState): 'page' | 'close' {
  return canGoBack ? 'page' : 'close';
}

export function pageUrl(page: PartnerPage | null, service: PartnerService): string {
  return page?.id === service.id ? page.url : service.url;
}
