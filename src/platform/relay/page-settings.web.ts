import { DEV_ACCOUNT_META, RELAY_TOKEN_META } from './protocol';

/** Null when something other than the host's server has served the page: there is no relay then. */
export function pageRelayToken(): string | null {
  return metaContent(RELAY_TOKEN_META);
}

export function pageHasDevAccount(): boolean {
  return metaContent(DEV_ACCOUNT_META) !== null;
}

function metaContent(name: string): string | null {
  return document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content ?? null;
}
