import { RELAY_TOKEN_HEADER, RELAY_TOKEN_META, RELAY_URL_HEADER } from './protocol';

type HostRequest = Omit<RequestInit, 'headers'> & { headers?: Record<string, string> };

const TOKEN_IN_PAGE = new RegExp(`<meta name="${RELAY_TOKEN_META}" content="([^"]+)"`);

/**
 * Sends a request to the host's server at `base`, with its token. A restarted server has a new token: it is
 * then read from the page as now served, and the request is retried once.
 */
export function hostRequester(firstToken: string, base: string) {
  let token = firstToken;
  const send = (path: string, request: HostRequest) =>
    fetch(base + path, { ...request, headers: { ...request.headers, [RELAY_TOKEN_HEADER]: token } });

  return async (path: string, request: HostRequest = {}): Promise<Response> => {
    const response = await send(path, request);
    const isRefusedByHost = response.status === 403 && !response.headers.has(RELAY_URL_HEADER);
    if (!isRefusedByHost) return response;

    const page = await fetch(`${base}/`, { signal: request.signal, headers: { accept: 'text/html' } });
    const current = TOKEN_IN_PAGE.exec(await page.text())?.[1];
    if (!current) return response;
    token = current;
    return send(path, request);
  };
}
