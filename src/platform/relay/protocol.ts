// What the page and the browser host's server agree on. The server imports this file too.

export const RELAY_PATH = '/__ivro/relay';
export const DEV_ACCOUNT_PATH = '/__ivro/dev-account';

/** Names of the `<meta>` elements that the server writes into the page. */
export const RELAY_TOKEN_META = 'ivro-relay-token';
export const DEV_ACCOUNT_META = 'ivro-dev-account';
export const CLOUD_ADDRESS_META = 'ivro-cloud-address';
export const CLOUD_KEY_META = 'ivro-cloud-key';

export const RELAY_TOKEN_HEADER = 'x-ivro-relay-token';
export const RELAY_TARGET_HEADER = 'x-ivro-relay-target';
/** The headers meant for the target, as a query string: a page may not set "User-Agent" or "Referer". */
export const RELAY_HEADERS_HEADER = 'x-ivro-relay-headers';
/** "manual" or "error", as for `fetch`; redirects are followed otherwise. */
export const RELAY_REDIRECT_HEADER = 'x-ivro-relay-redirect';

/** The address that responded, after redirects. Absent when the response is the relay's own refusal. */
export const RELAY_URL_HEADER = 'x-ivro-relay-url';
/** The target's "Location", renamed so that the browser doesn't follow it. */
export const RELAY_LOCATION_HEADER = 'x-ivro-relay-location';
