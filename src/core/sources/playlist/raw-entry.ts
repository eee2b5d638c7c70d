/*
 * Maps one parsed playlist item to the entry that is stored in a snapshot. The kind is worked out
 * from the address and title, the locator is given by the caller, and the key is derived from
 * locator and group. Whoever replaces an entry's locator must therefore compute its key again with
 * `entryKeyOf`.
 */
import { type EntryKind, stableId } from '@/core/base';
import { plausibleChannelNumber } from '@/core/sources/channel-number';
import { toHeaderValue } from '@/core/sources/http/header-value';
import type { Locator } from '@/core/sources/locators/locator';
import type { RawEntry } from '@/core/sources/snapshot';
import type { M3UItem } from './m3u-parser';

/**
 * Has no `i` flag, as it is tested on a lower-cased address. The extension must end the address or
 * precede "?" or "#": "/a.mkv?x=1" matches, "/a.mkv/b.ts" does not.
 */
const FILM_EXTENSION = /\.(?:mp4|mkv|avi|m4v|mov|wmv|flv)(?:[?#]|$)/;
const EPISODE_MARK = /\bS\d{1,2} ?E\d{1,3}\b/i;

const OWN_FIELDS = new Set([
  'tvg-id',
  'tvg-name',
  'tvg-logo',
  'group-title',
  'tvg-language',
  'tvg-country',
  'tvg-chno',
]);
const HEADER_FIELDS = new Set(['http-user-agent', 'user-agent', 'http-referrer', 'referrer']);

/**
 * The path decides before the extension: "/series/1.mkv" is an episode whatever its title.
 * Elsewhere "/a.mp4" titled "Show S01E02" is an episode, the same file titled "Show" a film, and
 * "/a.ts" is live.
 */
export function detectKind(url: string, title: string): EntryKind {
  const address = url.toLowerCase();
  if (address.includes('/series/')) return 'series-episode';
  if (address.includes('/movie/')) return 'movie';
  if (!FILM_EXTENSION.test(address)) return 'live';
  return EPISODE_MARK.test(title) ? 'series-episode' : 'movie';
}

export function toRawEntry(item: M3UItem, locator: Locator): RawEntry {
  const { attrs } = item;
  // A `tvg-id` of "0" counts as no id, like an empty one.
  const tvgId = attrs['tvg-id'];
  return {
    key: entryKeyOf(locator, item.group),
    kind: detectKind(item.url, item.title),
    name: item.title,
    group: item.group,
    locator,
    logoUrl: attrs['tvg-logo'] || null,
    tvgId: tvgId && tvgId !== '0' ? tvgId : null,
    tvgName: attrs['tvg-name'] || null,
    language: attrs['tvg-language'] || null,
    country: attrs['tvg-country'] || null,
    channelNumber: channelNumberOf(attrs['tvg-chno'] ?? attrs['channel-number']),
    extra: extraOf(item),
  };
}

export function entryKeyOf(locator: Locator, group: string | null): string {
  return stableId('m3u', locator, group ?? '');
}

function channelNumberOf(text: string | undefined): number | null {
  const number = text === undefined ? 0 : Number.parseInt(text, 10);
  // Missing text gives 0 and unreadable text gives NaN; both fail the comparison and become null.
  return number > 0 ? plausibleChannelNumber(number) : null;
}

function extraOf({ attrs, userAgent, referrer }: M3UItem): RawEntry['extra'] {
  const extra: RawEntry['extra'] = {};
  for (const name in attrs) {
    if (OWN_FIELDS.has(name)) continue;
    const value = HEADER_FIELDS.has(name) ? toHeaderValue(attrs[name] ?? '') : attrs[name];
    if (value) extra[name] = value;
  }
  // Written after the loop, so the item's own value replaces an attribute of the same name.
  if (userAgent) extra['http-user-agent'] = userAgent;
  if (referrer) extra['http-referrer'] = referrer;
  return extra;
}
