import { percentDecode } from '@/core/sources/locators/address-text';

const ACCOUNT = /^(https?:\/\/)([^/?#]*)@/i;

/**
 * Android's HTTP client drops an account that stands in the address, where a browser sends it along: the
 * address without it, and the header that carries it instead.
 */
export function liftAccount(address: string): { url: string; headers: Record<string, string> } {
  const [written, scheme = '', account = ''] = ACCOUNT.exec(address) ?? [];
  if (!written) return { url: address, headers: {} };
  const [user = '', ...password] = account.split(':');
  const decoded = [user, password.join(':')].map((part) => percentDecode(part) ?? part).join(':');
  const bytes = new TextEncoder().encode(decoded);
  return {
    url: scheme + address.slice(written.length),
    headers: { authorization: `Basic ${btoa(String.fromCharCode(...bytes))}` },
  };
}
