import { isLoopbackHost } from '@/core/device';

/** Host names, each with the origin of the stand-in on loopback that answers in its place. */
export type Leads = ReadonlyMap<string, string>;

/** Where the relay connects for an address; null when it must not. */
export type Router = (url: URL) => URL | null;

/** A sealed router reaches nothing but loopback and the stand-ins. */
export function createRouter(leads: Leads, isSealed: boolean): Router {
  return (url) => {
    const origin = leads.get(url.hostname);
    if (origin) return new URL(origin + url.pathname + url.search);
    return isSealed && !isLoopbackHost(url.hostname) ? null : url;
  };
}

/**
 * Pictures, frames and videos don't go through the relay, and no stand-in has a certificate for a name.
 * This script, first in the page, changes their addresses as they are set.
 */
export function leadingScript(leads: Leads): string {
  if (leads.size === 0) return '';
  return `<script>{
  const leads = new Map(${JSON.stringify([...leads])});
  const lead = (address) => {
    const url = URL.parse(address);
    const origin = leads.get(url?.hostname);
    return origin ? origin + url.pathname + url.search + url.hash : address;
  };
  for (const { prototype } of [HTMLImageElement, HTMLIFrameElement, HTMLMediaElement]) {
    const src = Object.getOwnPropertyDescriptor(prototype, 'src');
    Object.defineProperty(prototype, 'src', { ...src, set(address) { src.set.call(this, lead(address)); } });
    prototype.setAttribute = function (name, value) {
      Element.prototype.setAttribute.call(this, name, name === 'src' ? lead(value) : value);
    };
  }
}</script>`;
}
