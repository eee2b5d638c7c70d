import { LOCAL_SOURCE_ID, type PlayRequest, type PlayVariant, type StreamCredentials } from '@/core/base';
import {
  type Container,
  guessContainer,
  isPlayableAddress,
  resolveHeaders,
  resolveLocator,
  xtreamHlsTwin,
} from '@/core/sources';
import type { EngineCapabilities, MediaSource } from './engine';

/** One entry of the failover order. A variant and its HLS twin share their `variantId`. */
export type PlaybackCandidate = {
  variantId: string;
  sourceId: string;
  label: string;
  locator: string;
  container: Container;
  headers: Record<string, string> | null;
  seekable?: true;
};

/** A film served as HLS or MPEG-TS would pass for a live stream, and lose its place, unless marked. */
export function variantsToPlay({ item, variants }: PlayRequest): readonly PlayVariant[] {
  return item.kind === 'live' ? variants : variants.map((variant) => ({ ...variant, seekable: true }));
}

export function buildCandidates(
  variants: readonly PlayVariant[],
  { containers }: EngineCapabilities,
): PlaybackCandidate[] {
  const supported = variants
    .filter(isAllowed)
    .flatMap(candidatesOf)
    .filter(({ container }) => container === 'unknown' || containers.includes(container));
  if (containers[0] !== 'hls') return supported;
  return [
    ...supported.filter(({ container }) => container !== 'mpegts'),
    ...supported.filter(({ container }) => container === 'mpegts'),
  ];
}

/** Throws when the locator needs credentials and there are none. */
export function toMediaSource(
  { locator, container, headers, seekable }: PlaybackCandidate,
  credentials: StreamCredentials | null,
  startAtMs = 0,
): MediaSource {
  const live = !seekable && (container === 'hls' || container === 'mpegts');
  return {
    url: resolveLocator(locator, credentials),
    container,
    headers: resolveHeaders(headers, credentials),
    live,
    startAtMs: live ? 0 : startAtMs,
  };
}

// Only a download may name a file of the phone.
function isAllowed({ sourceId, locator }: PlayVariant): boolean {
  return sourceId === LOCAL_SOURCE_ID || isPlayableAddress(locator);
}

function candidatesOf({ id, sourceId, label, locator, headers, seekable }: PlayVariant): PlaybackCandidate[] {
  const primary = { variantId: id, sourceId, label, locator, container: guessContainer(locator), headers };
  if (seekable) return [{ ...primary, seekable }];
  const twin = primary.container === 'mpegts' ? xtreamHlsTwin(locator) : null;
  return twin ? [primary, { ...primary, locator: twin, container: 'hls' }] : [primary];
}
