/*
 * Holds the list of ad domains and tells whether a host or a full address belongs to one of them.
 * An address is reduced to its host first, so both questions go through the same comparison. The
 * injected ad-blocking script receives the same list and compares it in the same way, so entries
 * must be bare lower-case domains without a dot at either end.
 */
import { parseUrl } from '@/core/base';

/** Each entry covers its sub-domains too. */
export const AD_HOSTS: readonly string[] = [
  // Ad servers and exchanges of the large platforms
  'doubleclick.net',
  'googlesyndication.com',
  'googleadservices.com',
  'googletagservices.com',
  '2mdn.net',
  'adservice.google.com',
  'adservice.google.fr',
  'imasdk.googleapis.com',
  'amazon-adsystem.com',
  'adnxs.com',
  'ads.yahoo.com',
  // Bidding and supply platforms
  'criteo.com',
  'criteo.net',
  'rubiconproject.com',
  'pubmatic.com',
  'openx.net',
  'casalemedia.com',
  'indexww.com',
  'smartadserver.com',
  'sascdn.com',
  'adform.net',
  'adsrvr.org',
  'bidswitch.net',
  '3lift.com',
  'sharethrough.com',
  'lijit.com',
  '33across.com',
  'gumgum.com',
  'media.net',
  'contextweb.com',
  'yieldmo.com',
  '360yield.com',
  'sonobi.com',
  'mathtag.com',
  'serving-sys.com',
  'flashtalking.com',
  'adroll.com',
  'weborama.fr',
  'omnitagjs.com',
  'ayads.co',
  'seedtag.com',
  'onetag-sys.com',
  // Video ads
  'teads.tv',
  'spotxchange.com',
  'springserve.com',
  'fwmrm.net',
  'stickyadstv.com',
  'innovid.com',
  'tremorhub.com',
  'unrulymedia.com',
  // Native ads and recommendation widgets
  'taboola.com',
  'outbrain.com',
  'zemanta.com',
  'revcontent.com',
  'mgid.com',
  'zergnet.com',
  'ligatus.com',
  // Verification and audience measurement
  'adsafeprotected.com',
  'doubleverify.com',
  'moatads.com',
  'scorecardresearch.com',
  'quantserve.com',
  'imrworldwide.com',
  'demdex.net',
  'bluekai.com',
  'rlcdn.com',
  'id5-sync.com',
  // Advertising pixels of social networks
  'an.facebook.com',
  'ads-twitter.com',
  'ads.linkedin.com',
  'analytics.tiktok.com',
  'ct.pinterest.com',
  'tr.snapchat.com',
  // Pop-up and adult networks
  'popads.net',
  'popcash.net',
  'propellerads.com',
  'adsterra.com',
  'exoclick.com',
  'trafficjunky.net',
  'juicyads.com',
];

export function isAdHost(host: string): boolean {
  // Trimming comes first, since a space after the final dot would hide it from the pattern: '
  // Secure.PubAds.DoubleClick.net. ' becomes 'secure.pubads.doubleclick.net'.
  const name = host.trim().toLowerCase().replace(/\.$/, '');
  // The added dot makes the match start at a label, so 'notdoubleclick.net' stays out.
  return AD_HOSTS.some((domain) => name === domain || name.endsWith(`.${domain}`));
}

export function isAdUrl(address: string): boolean {
  const url = parseUrl(address);
  // An address that can't be parsed counts as no ad.
  return url !== null && isAdHost(url.hostname);
}
