import { setTimeout as sleep } from 'node:timers/promises';
import type { Answer } from './answer';
import { generate } from './content';
import { fileAnswer, HLS_TYPE, MPEG_TS_TYPE, readMedia } from './media';
import type { Offer } from './offer';
import { loopedSegment } from './transport-stream';

const SEGMENT_S = 4;
const LOOP_SEGMENTS = 5;
/** What a live stream sends at once when it is opened, and what its HLS list holds. */
const BURST_SEGMENTS = 3;
const WINDOW_SEGMENTS = 8;
const MAX_ARCHIVE_MINUTES = 240;

const STREAM =
  /^\/(live|movie|series|timeshift)\/[^/]+\/[^/]+\/(?:(\d+)\/[^/]+\/)?([1-9]\d*)(?:-(\d+))?\.(\w+)$/;

let loop: Buffer[] | undefined;

/** Live streams that never end, archives as long as was asked, and films of half an hour. Null for a dead stream. */
export function longMediaAnswer(
  path: string,
  range: string | undefined,
  offer: Offer,
  onAirMs: number,
): Answer | null {
  const [, shelf, minutes, id = '', segment, extension] = STREAM.exec(path) ?? [];
  if (!shelf) return null;
  if (shelf === 'movie' || shelf === 'series') {
    const isDead = shelf === 'movie' && offer.film(Number(id) - 1).isDead;
    return isDead || (extension !== 'mp4' && extension !== 'mkv')
      ? null
      : fileAnswer('film', extension, range);
  }
  if (offer.live(Number(id) - 1).isDead) return null;
  if (segment) return { type: MPEG_TS_TYPE, body: [segmentAt(Number(segment))] };

  if (shelf === 'timeshift') {
    const count = (Math.min(Number(minutes ?? 1), MAX_ARCHIVE_MINUTES) * 60) / SEGMENT_S;
    if (extension !== 'm3u8') return { type: MPEG_TS_TYPE, body: generate(count, segmentAt) };
    return { type: HLS_TYPE, body: [segmentList(id, 0, count), '#EXT-X-ENDLIST\n'] };
  }
  const first = Math.floor(onAirMs / 1000 / SEGMENT_S);
  if (extension === 'm3u8') return { type: HLS_TYPE, body: [segmentList(id, first, WINDOW_SEGMENTS)] };
  // Each channel starts at another place of the loop, so that a zap can be seen.
  return { type: MPEG_TS_TYPE, body: broadcast(Number(id) % LOOP_SEGMENTS) };
}

async function* broadcast(first: number): AsyncGenerator<Buffer> {
  const openedAt = Date.now();
  for (let sent = 0; ; sent++) {
    const dueAt = openedAt + (sent + 1 - BURST_SEGMENTS) * SEGMENT_S * 1000;
    await sleep(Math.max(0, dueAt - Date.now()), undefined, { ref: false });
    yield segmentAt(first + sent);
  }
}

function segmentAt(number: number): Buffer {
  loop ??= [...generate(LOOP_SEGMENTS, (place) => readMedia(`live-${place}.mpegts`))];
  return loopedSegment(loop, LOOP_SEGMENTS * SEGMENT_S, number);
}

function segmentList(id: string, first: number, count: number): string {
  const head = `#EXTM3U\n#EXT-X-VERSION:3\n#EXT-X-TARGETDURATION:${SEGMENT_S}\n#EXT-X-MEDIA-SEQUENCE:${first}\n`;
  return (
    head + [...generate(count, (index) => `#EXTINF:${SEGMENT_S},\n${id}-${first + index}.ts\n`)].join('')
  );
}
