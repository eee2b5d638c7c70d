import type { NetworkKind } from '@/core/downloads';

const KIND_OF_TYPE = new Map<string | undefined, NetworkKind>([
  ['NONE', 'offline'],
  ['WIFI', 'wifi'],
  ['ETHERNET', 'ethernet'],
  ['CELLULAR', 'cellular'],
]);

/**
 * Only an explicit false means offline by itself: with `isConnected` missing, the type 'WIFI'
 * still gives 'wifi'.
 */
export function networkKindOf({ isConnected, type }: { isConnected?: boolean; type?: string }): NetworkKind {
  return isConnected === false ? 'offline' : (KIND_OF_TYPE.get(type) ?? 'unknown');
}
