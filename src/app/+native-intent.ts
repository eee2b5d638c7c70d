/*
 * Sends an initial link to the route kept by `appRestart`, if any, otherwise through
 * `redirectLink`.
 */
import { appRestart } from '@/platform';
import { redirectSystemPath as redirectLink } from '@/state';

export function redirectSystemPath(link: { path: string; initial: boolean }): string | Promise<string> {
  return (link.initial && appRestart?.takeRoute()) || redirectLink(link);
}
