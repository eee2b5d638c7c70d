import { parseUrl, type StreamCredentials } from '@/core/base';
import { percentDecode } from './address-text';
import { type Locator, PASS_TOKEN, restorePlaceholders, USER_TOKEN } from './locator';

export function toLocator(address: string, credentials: StreamCredentials | null): Locator {
  const url = credentials && parseUrl(address);
  if (!credentials || !url) return address;
  const changes = [
    hideParameter(url, 'username', credentials.username, USER_TOKEN),
    hideParameter(url, 'password', credentials.password, PASS_TOKEN),
    hideSegments(url, credentials),
  ];
  return changes.includes(true) ? restorePlaceholders(url.href) : address;
}

function hideParameter(url: URL, name: string, value: string, token: string): boolean {
  if (url.search === '' || url.searchParams.get(name) !== value) return false;
  url.searchParams.set(name, token);
  return true;
}

// The pair is looked for at any depth: catch-up and HLS addresses carry it under folders of their own,
// and would otherwise be stored with the password in them.
function hideSegments(url: URL, { username, password }: StreamCredentials): boolean {
  const segments = url.pathname.split('/');
  const decoded = segments.map(percentDecode);
  const index = decoded.findIndex(
    (segment, at) => segment === username && decoded[at + 1] === password && at + 2 < segments.length,
  );
  if (index < 0) return false;
  segments.splice(index, 2, USER_TOKEN, PASS_TOKEN);
  url.pathname = segments.join('/');
  return true;
}
