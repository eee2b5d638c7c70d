import type { VideoSourceObject } from 'expo-video';
import type { MediaSource } from '@/core/playback';
import { liftAccount } from '@/core/sources';

/** "auto" goes by the address alone, and finds HLS only in one that ends in ".m3u8". */
export function nativeSource(source: MediaSource, contentType: 'auto' | 'hls'): VideoSourceObject {
  const { url, headers } = liftAccount(source.url, source.headers ?? {});
  return {
    uri: url,
    contentType,
    ...(Object.keys(headers).length > 0 && { headers }),
    ...(source.title && { metadata: { title: source.title } }),
  };
}
