/*
 * Builds the text of a script that keeps a web page from loading or showing ads. The host list and
 * the hiding rule are written into it as literals, followed by four pieces of code that share one
 * function scope. The first piece decides whether an address is an ad's and counts it, and the
 * others call it from the page's requests, its elements and its document. The pieces are constants
 * declared below the builder, so it can't be called while this module is still loading.
 */
import { AD_HOSTS } from './ad-hosts';
import { AD_SELECTORS } from './ad-selectors';

/** After each block, the script posts this prefix and its frame's running count to the app. */
export const AD_COUNT_PREFIX = 'ivro-ads:';

const HIDDEN = ['display:none', 'visibility:hidden', 'height:0', 'min-height:0', 'margin:0', 'padding:0'];

/**
 * The script to run in every frame of a page, before the page's own. It is written as text because the
 * phone's engine keeps no source of its functions.
 */
export function buildAdBlockScript(): string {
  // All selectors share one rule, so a single one that the browser can't parse would drop the
  // whole rule.
  const hidingRule = `${AD_SELECTORS.join(',')}{${HIDDEN.map((style) => `${style}!important`).join(';')}}`;
  // The flag on the window keeps a second run in the same frame from wrapping the functions again
  // and counting twice.
  return `(() => {
  if (window.__ivroAds) return;
  window.__ivroAds = true;
  const HOSTS = ${JSON.stringify(AD_HOSTS)};
  const COUNT_PREFIX = ${JSON.stringify(AD_COUNT_PREFIX)};
  const HIDING_RULE = ${JSON.stringify(hidingRule)};
  ${JUDGE_ADDRESSES}
  ${GUARD_REQUESTS}
  ${GUARD_ELEMENTS}
  ${WATCH_DOCUMENT}
})();
true;`;
}

/**
 * Relative addresses resolve against the page, and one that can't be parsed is no ad. Asking
 * `blocks` also counts and posts, so ask once for each load.
 */
const JUDGE_ADDRESSES = `
  let count = 0;
  function isAd(address) {
    try {
      const host = new URL(address, location.href).hostname.toLowerCase();
      return HOSTS.some((domain) => host === domain || host.endsWith('.' + domain));
    } catch {
      return false;
    }
  }
  // Counts the address as blocked when it is an ad's.
  function blocks(address) {
    if (!isAd(address)) return false;
    count += 1;
    try {
      window.ReactNativeWebView.postMessage(COUNT_PREFIX + count);
    } catch {
      // Some frames have no channel to the app.
    }
    return true;
  }`;

/**
 * Blocked calls get a plausible answer, so the page's code goes on: an empty 204 response, an
 * empty data address, a beacon reported as sent, or null as from a blocked pop-up.
 */
const GUARD_REQUESTS = `
  const pageFetch = window.fetch;
  window.fetch = function (request) {
    if (blocks((request && request.url) || request)) return Promise.resolve(new Response(null, { status: 204 }));
    return pageFetch.apply(window, arguments);
  };
  const openRequest = XMLHttpRequest.prototype.open;
  XMLHttpRequest.prototype.open = function (method, address, ...rest) {
    return openRequest.call(this, method, blocks(address) ? 'data:text/plain,' : address, ...rest);
  };
  const sendBeacon = navigator.sendBeacon;
  if (sendBeacon) {
    navigator.sendBeacon = function (address) {
      return blocks(address) || sendBeacon.apply(navigator, arguments);
    };
  }
  const openWindow = window.open;
  window.open = function (address) {
    return blocks(address) || !openWindow ? null : openWindow.apply(window, arguments);
  };`;

/**
 * A script can set an address by property or by attribute, and each way bypasses the other, so
 * both are wrapped. The getter is kept, so reading `src` works as before.
 */
const GUARD_ELEMENTS = `
  for (const { prototype } of [HTMLScriptElement, HTMLIFrameElement, HTMLImageElement]) {
    const source = Object.getOwnPropertyDescriptor(prototype, 'src');
    if (!source || !source.set) continue;
    Object.defineProperty(prototype, 'src', {
      ...source,
      set(address) {
        if (!blocks(address)) source.set.call(this, address);
      },
    });
  }
  const setAttribute = Element.prototype.setAttribute;
  Element.prototype.setAttribute = function (name, value) {
    const isLoading = /^(SCRIPT|IFRAME|IMG|LINK)$/.test(this.tagName) && /^(src|href)$/i.test(name);
    if (!(isLoading && blocks(value))) setAttribute.apply(this, arguments);
  };`;

/**
 * Elements written in the page's markup pass through neither setter, so the observer looks for
 * them as they are added. The last sweep covers those already there when the script starts.
 */
const WATCH_DOCUMENT = `
  const LOADERS = 'script[src],iframe[src],img[src]';
  let style = null;
  // The script can run before the document has a root element.
  function hideContainers() {
    const parent = document.head || document.documentElement;
    if (style || !parent) return;
    style = document.createElement('style');
    style.textContent = HIDING_RULE;
    parent.appendChild(style);
  }
  function sweep(node) {
    // An element is reported again after its parent, whose sweep may have removed it already.
    if (node.nodeType !== Node.ELEMENT_NODE || !node.isConnected) return;
    for (const element of node.matches(LOADERS) ? [node] : node.querySelectorAll(LOADERS)) {
      if (blocks(element.src)) element.remove();
    }
  }
  hideContainers();
  new MutationObserver((changes) => {
    hideContainers();
    for (const change of changes) change.addedNodes.forEach(sweep);
  }).observe(document, { childList: true, subtree: true });
  if (document.documentElement) sweep(document.documentElement);`;
