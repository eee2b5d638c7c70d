import { type Content, generate } from './content';

/** A provider's address and the account that opens it. */
export type Account = { url: string; username: string; password: string };

export function guideUrlOf({ url, username, password }: Account): string {
  return `${url}/xmltv.php?${new URLSearchParams({ username, password })}`;
}

export function pictureUrlOf({ url }: Account, name: string): string {
  return `${url}/pictures/${name}.svg`;
}

/** The playlist, an entry at a time. */
export function* playlistParts(content: Content, account: Account): Generator<string> {
  const credentials = `${encodeURIComponent(account.username)}/${encodeURIComponent(account.password)}`;
  const entry = (
    folder: string,
    item: { id: number; name: string; group: string; extension: string },
    tvgId = '',
  ) =>
    `#EXTINF:-1 tvg-id="${tvgId}" tvg-name="${item.name}" tvg-logo="${pictureUrlOf(account, `${folder}-${item.id}`)}" ` +
    `group-title="${item.group}",${item.name}\n${account.url}/${folder}/${credentials}/${item.id}.${item.extension}\n`;

  yield `#EXTM3U url-tvg="${guideUrlOf(account)}"\n`;
  for (const item of generate(content.counts.live, (index) => content.live(index))) {
    yield entry('live', item, item.tvgId);
  }
  yield* generate(content.counts.films, (index) => entry('movie', content.film(index)));
  for (let index = 0; index < content.counts.series; index++) {
    const { name, group } = content.series(index);
    for (const { id, season, episode, extension } of content.episodes(index)) {
      yield entry('series', { id, name: `${name} S0${season} E0${episode}`, group, extension });
    }
  }
}
