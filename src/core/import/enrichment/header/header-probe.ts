/*
 * Turns a file's address into a verdict on its tracks by fetching the start of the file and
 * parsing it as Matroska. A small block comes first, and a larger one follows only when the first
 * held a Matroska file whose track list was not yet complete. A failed fetch gives its own verdict
 * unchanged.
 */
import {
  type Block,
  FIRST_RANGE_BYTES,
  fetchBlock,
  type NoTracksVerdict,
  type ProbeOptions,
} from './fetch-block';
import { type ContainerTrack, type MatroskaTracks, parseMatroskaTracks } from './matroska';

export const SECOND_RANGE_BYTES = 2 * 1024 * 1024;

export type HeaderProbeVerdict =
  | NoTracksVerdict
  | {
      kind: 'tracks';
      audio: ContainerTrack[];
      subtitles: ContainerTrack[];
      status: number;
      bytesRead: number;
    };

/**
 * Learns a file's audio and subtitle tracks from its first bytes, in at most two ranged requests. Never
 * rejects.
 */
export async function probeContainerHeader(url: string, options: ProbeOptions): Promise<HeaderProbeVerdict> {
  const verdict = await probe(url, options);
  options.logger?.debug('header-probe', {
    kind: verdict.kind,
    status: verdict.status,
    bytes: verdict.bytesRead,
  });
  return verdict;
}

async function probe(url: string, options: ProbeOptions): Promise<HeaderProbeVerdict> {
  const first = await fetchBlock(url, FIRST_RANGE_BYTES, options);
  if (first.kind !== 'block') return first;
  const tracks = parseMatroskaTracks(first.bytes);
  const ignoresRanges = first.status === 200;
  // A 200 means that the server ignored the range, so asking for a larger one would gain nothing.
  if (!tracks || tracks.complete || ignoresRanges) return verdictOf(tracks, first);

  const second = await fetchBlock(first.url, SECOND_RANGE_BYTES, options);
  // The second block is parsed alone. If it can't be read as Matroska, the partial tracks of the
  // first still count.
  return second.kind === 'block' ? verdictOf(parseMatroskaTracks(second.bytes) ?? tracks, second) : second;
}

function verdictOf(tracks: MatroskaTracks | null, { status, bytes }: Block): HeaderProbeVerdict {
  // The size of the deciding block only, not the sum of both requests.
  const answer = { status, bytesRead: bytes.length };
  if (!tracks) return { kind: 'unsupported', ...answer };
  const { audio, subtitles } = tracks;
  return audio.length + subtitles.length > 0
    ? { kind: 'tracks', audio, subtitles, ...answer }
    : { kind: 'no-tracks', ...answer };
}
