import { percentDecode } from '@/core/sources/locators/address-text';

type Headers = Readonly<Record<string, string>>;

const ACCOUNT = /^(https?:\/\/)([^/?#]*)@/i;

/**
 * Android's HTTP client drops an account that stands in the address, where a browser sends it along: the
 * address without it, and the request's headers with one that carries it, unless they already name an account.
 */
export function liftAccount(address: string, headers: Headers = {}): { url: string; headers: Headers } {
  const [written, scheme = '', account = ''] = ACCOUNT.exec(address) ?? [];
  if (!written) return { url: address, headers };
  const url = scheme + address.slice(written.length);
  const namesAccount = Object.keys(headers).some((name) => name.toLowerCase() === 'authorization');
  return { url, headers: namesAccount ? headers : { ...headers, authorization: basicHeader(account) } };
}

function basicHeader(account: string): string {
  const [user = '', ...password] = account.split(':');
  const decoded = [user, password.join(':')].map((part) => percentDecode(part) ?? part).join(':');
  const bytes = new TextEncoder().encode(decoded);
  return `Basic ${btoa(String.fromCharCode(...bytes))}`;
}
