import { CLOUD_ADDRESS_META, CLOUD_KEY_META, DEV_ACCOUNT_META, RELAY_TOKEN_META } from './protocol';

/** Null when something other than the host's server has served the page: there is no relay then. */
export function pageRelayToken(): string | null {
  return metaContent(RELAY_TOKEN_META);
}

export function pageHasDevAccount(): boolean {
  return metaContent(DEV_ACCOUNT_META) !== null;
}

/** The cloud service that the server brings along, if any. */
export function pageCloud(): { url?: string; key?: string } {
  return { url: metaContent(CLOUD_ADDRESS_META) ?? undefined, key: metaContent(CLOUD_KEY_META) ?? undefined };
}

function metaContent(name: string): string | null {
  return document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content ?? null;
}
