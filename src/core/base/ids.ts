const UNIT_SEPARATOR = '\u001f';
const FIVE_DIGITS = 36 ** 5;
const MAX_BYTES_PER_UNIT = 3;

const encoder = new TextEncoder();
const sharedBytes = new Uint8Array(16_384);

/** Its groups are the series id, the season and the episode. */
const EPISODE_ID = /^(.+):s(\d+)e(\d+)$/;

/** The cyrb53 hash. Ids made from it are stored and synced between devices: it must never change. */
export function hash53(text: string, seed = 0): number {
  let h1 = 0xdeadbeef ^ seed;
  let h2 = 0x41c6ce57 ^ seed;
  const { imul } = Math;
  // On the phone `charCodeAt` costs as much as the rest of the loop, so ASCII is read from the text's UTF-8.
  const bytes = utf8Of(text);
  const { length } = text;
  for (let index = 0, at = 0; index < length; index++) {
    let unit = bytes[at++] as number;
    if (unit >= 0x80) {
      // A three-byte sequence is one UTF-16 unit, a two-byte sequence one, and a four-byte sequence two.
      at += unit >= 0xe0 && unit < 0xf0 ? 2 : 1;
      unit = text.charCodeAt(index);
    }
    h1 = imul(h1 ^ unit, 0x9e3779b1);
    h2 = imul(h2 ^ unit, 0x5f356495);
  }
  h1 = imul(h1 ^ (h1 >>> 16), 0x85ebca6b) ^ imul(h2 ^ (h2 >>> 13), 0xc2b2ae35);
  h2 = imul(h2 ^ (h2 >>> 16), 0x85ebca6b) ^ imul(h1 ^ (h1 >>> 13), 0xc2b2ae35);
  return (h2 & 0x1fffff) * 2 ** 32 + (h1 >>> 0);
}

export function stableId(prefix: string, ...parts: [string, ...string[]]): string {
  return `${prefix}_${toBase36(hash53(parts.join(UNIT_SEPARATOR)))}`;
}

/** The digits of `hash.toString(36)`, which is several times slower on a number beyond 32 bits. */
export function toBase36(hash: number): string {
  const low = hash % FIVE_DIGITS;
  const high = (hash - low) / FIVE_DIGITS;
  const lowDigits = (low | 0).toString(36);
  return high === 0 ? lowDigits : (high | 0).toString(36) + lowDigits.padStart(5, '0');
}

/** A canonical key and the id that follows from it begin alike: "ch", "mv" or "sr". */
export function itemIdOf(canonicalKey: string): string {
  return stableId(canonicalKey.slice(0, 2), canonicalKey);
}

export function episodeId(seriesId: string, season: number, episode: number): string {
  return `${seriesId}:s${season}e${episode}`;
}

/** Null when the id is not an episode's. */
export function seriesIdOfEpisode(id: string): string | null {
  return EPISODE_ID.exec(id)?.[1] ?? null;
}

export type EpisodeRef = { seriesId: string; season: number; episode: number };

/** Reads back what `episodeId` wrote; null for any other id. */
export function parseEpisodeId(id: string): EpisodeRef | null {
  const [, seriesId, season, episode] = EPISODE_ID.exec(id) ?? [];
  return seriesId === undefined ? null : { seriesId, season: Number(season), episode: Number(episode) };
}

/** Returns a shared buffer: it is only valid until the next call, and has stale bytes after the text. */
function utf8Of(text: string): Uint8Array {
  if (text.length * MAX_BYTES_PER_UNIT > sharedBytes.length) return encoder.encode(text);
  encoder.encodeInto(text, sharedBytes);
  return sharedBytes;
}
