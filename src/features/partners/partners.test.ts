/*
 * Checks the partner catalogue against the regions and the drawings, then the pure functions for
 * navigation and SVG text, and last the script injected into pages. No component is rendered. The
 * script runs for real in a separate context, with small fakes for `window` and `document`.
 */
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { REGION_PROFILES } from '@/core/cloud';
import { INITIAL_NAV, isInAppUrl, nextNav, partnerHost } from './browser/partner-navigation';
import { STAY_IN_APP_BOOTSTRAP } from './browser/stay-in-app-script';
import { prepareSvg } from './logos/prepare-svg';
import { SERVICE_SVG } from './logos/service-svg';
import { PARTNER_SERVICES, partnersOf } from './partner-services';

// Comparing sets works both ways: a service that no region lists fails, and so does a drawing that
// no service uses. `canal-plus.svg` appears twice in the catalogue and counts once.
test('the regions list exactly the services of the catalogue, and each drawn one has its documents', () => {
  const listed = new Set(REGION_PROFILES.flatMap(({ partners }) => partners));
  expect(listed).toEqual(new Set(PARTNER_SERVICES.map(({ id }) => id)));
  const keys = PARTNER_SERVICES.flatMap(({ tone, mark, word }) => (tone === 'brand' ? [] : [mark, word]));
  expect(new Set(keys)).toEqual(new Set(Object.keys(SERVICE_SVG)));
});

test('services come in the order asked for, without the unknown ones', () => {
  expect(partnersOf(['nope', 'zdf', '', 'netflix']).map(({ id }) => id)).toEqual(['zdf', 'netflix']);
});

test.each([
  ['<?xml version="1.0"?><!-- a\nb --><g><metadata><x/></metadata><style>a{}</style></g>', '<g></g>'],
  ['<svg xmlns="a" xmlns:xlink="b" paint-order="fill"/>', '<svg xmlns="a"/>'],
  [
    '<g id="a" fill="url(#b)" xlink:href="#c"/>',
    '<g id="toutvsm-a" fill="url(#toutvsm-b)" href="#toutvsm-c"/>',
  ],
  ['#000000 #ffffff #FFFFFF #000 white', '#ffffff #000000 #000000 #000 white'],
])('prepares the drawing %s', (document, expected) => {
  // The scope loses its hyphens, hence the prefix `toutvsm-`. The swap is on for every row, but it
  // leaves `#000` and `white` alone.
  expect(prepareSvg(document, 'tou-tv-sm', true)).toBe(expected);
});

test.each([
  ['https://www.a.example:8443/x', true, 'a.example:8443'],
  ['http://wwww.example', true, 'wwww.example'],
  ['about:blank', true, ''],
  ['market://details?id=a', false, 'details'],
  ['javascript:alert(1)', false, ''],
  ['pas une adresse', false, 'pas une adresse'],
])('%s: in the app %s, shown as "%s"', (url, isAllowed, host) => {
  // The two answers are independent: a `market:` address is refused and still has a host to show.
  expect([isInAppUrl(url), partnerHost(url)]).toEqual([isAllowed, host]);
});

test('a report changes only what it names, and nothing when it repeats itself', () => {
  const nav = nextNav(INITIAL_NAV, { url: 'https://a.example/', loading: false });
  expect(nav).toEqual({ url: 'https://a.example/', loading: false, canGoBack: false, canGoForward: false });
  // toBe checks for the same object, which toEqual would not.
  expect(nextNav(nav, { loading: false })).toBe(nav);
});

test('inside a page, Escape asks to close and only web addresses open, in place', () => {
  const posted: string[] = [];
  const window = {
    location: { href: 'first' },
    ReactNativeWebView: { postMessage: (text: string) => posted.push(text) },
    // Returns something other than null, so the null below proves that the script replaced it.
    open: (_address: string): unknown => 'a window',
  };
  // Calls the listener at once with both keys, so the single posted message shows that "a" is
  // ignored.
  const addEventListener = (_type: string, listener: (event: { key: string }) => void) => {
    for (const key of ['a', 'Escape']) listener({ key });
  };
  // The result is the script's last expression. The script changes this same `window` object, so
  // the calls below reach its own `open`.
  expect(runInNewContext(STAY_IN_APP_BOOTSTRAP, { window, document: { addEventListener } })).toBe(true);
  expect(posted).toEqual(['ivro-close']);
  expect([window.open('market://x'), window.location.href]).toEqual([null, 'first']);
  expect([window.open('HTTPS://a.example'), window.location.href]).toEqual([null, 'HTTPS://a.example']);
});
