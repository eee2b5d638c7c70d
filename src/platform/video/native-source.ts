import type { VideoSourceObject } from 'expo-video';
import type { MediaSource } from '@/core/playback';
import { liftAccount } from '@/core/sources';

/** "auto" goes by the address alone, and finds HLS only in one that ends in ".m3u8". */
export function nativeSource(
  { url: address, headers: ownHeaders, title }: MediaSource,
  contentType: 'auto' | 'hls',
): VideoSourceObject {
  const { url, headers: account } = liftAccount(address);
  const hasOwnAccount = Object.keys(ownHeaders ?? {}).some((name) => name.toLowerCase() === 'authorization');
  const headers = { ...(!hasOwnAccount && account), ...ownHeaders };
  return {
    uri: url,
    contentType,
    ...(Object.keys(headers).length > 0 && { headers }),
    ...(title && { metadata: { title } }),
  };
}
