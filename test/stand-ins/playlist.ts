/*
 * Writes an offer as M3U text: a head with the guide's address, then the live channels, the films
 * and the episodes of each series. An entry is a line of attributes followed by the stream's
 * address, which carries the account in its path. Entries are made as the reader pulls them, so
 * the whole text is never held here.
 */
import { twoDigits } from '@/core/base';
import { generate } from './content';
import type { LiveItem, Offer } from './offer';
import { pictureUrlOf, type Shelf } from './pictures';

/** A provider's address and the account that opens it. */
export type Account = { url: string; username: string; password: string };

type Listed = Pick<LiveItem, 'id' | 'name' | 'group' | 'extension'>;

export function guideUrlOf({ url, username, password }: Account): string {
  return `${url}/xmltv.php?${new URLSearchParams({ username, password })}`;
}

/** The playlist, an entry at a time. */
export function* playlistParts(content: Offer, account: Account): Generator<string> {
  const { url } = account;
  // These go into a path, where a slash would start a new segment: "a/b" has to become "a%2Fb".
  const credentials = `${encodeURIComponent(account.username)}/${encodeURIComponent(account.password)}`;
  const entry = (shelf: Shelf, item: Listed, logo: string, ids = 'tvg-id=""') =>
    `#EXTINF:-1 ${ids} tvg-name="${item.name}" tvg-logo="${logo}" ` +
    `group-title="${item.group}",${item.name}\n${url}/${shelf}/${credentials}/${item.id}.${item.extension}\n`;

  yield `#EXTM3U url-tvg="${guideUrlOf(account)}"\n`;
  for (const item of generate(content.counts.live, (index) => content.live(index))) {
    // A channel without a number gets no attribute at all, whereas the panel falls back to the
    // channel's id.
    const number = item.number ? ` tvg-chno="${item.number}"` : '';
    yield entry('live', item, pictureUrlOf(url, 'live', item), `tvg-id="${item.tvgId}"${number}`);
  }
  for (const film of generate(content.counts.films, (index) => content.film(index))) {
    yield entry('movie', film, pictureUrlOf(url, 'movie', film));
  }
  for (let index = 0; index < content.counts.series; index++) {
    const series = content.series(index);
    const poster = pictureUrlOf(url, 'series', series);
    // An episode has no group or picture of its own, so it takes those of its series.
    for (const { id, season, episode, extension } of content.episodes(index)) {
      const name = `${series.name} S${twoDigits(season)} E${twoDigits(episode)}`;
      yield entry('series', { id, name, group: series.group, extension }, poster);
    }
  }
}
