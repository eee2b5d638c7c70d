const PLAYABLE_SCHEME = /^(?:https?|rtsp|rtmp|rtp|udp):\/\//i;
const WEB_SCHEME = /^https?:\/\//i;

/**
 * Check this before an address is played, probed or downloaded: a playlist must not name a file of the phone.
 */
export function isPlayableAddress(address: string): boolean {
  return PLAYABLE_SCHEME.test(address);
}

export function isWebAddress(address: string): boolean {
  return WEB_SCHEME.test(address);
}
