/*
 * Assembles what downloading needs from the host: files, image saving, network state and a
 * transport that streams to disk.
 */
import { createStreamingTransport, type DownloadAdapters } from '@/core/downloads';
import { hostNetwork } from '@/platform/network/host-network';
import { networkMonitor } from '@/platform/network/network-monitor';
import { createDownloadStorage } from './download-storage';
import { saveImage } from './save-image';

export function createDownloadAdapters(containers: DownloadAdapters['containers']): DownloadAdapters {
  const { fetch } = hostNetwork();
  // Shared, so that the transport and `saveImage` write to the same folder that `files` lists and
  // measures.
  const storage = createDownloadStorage();
  return {
    containers,
    files: { ...storage.files, saveImage: (url, name) => saveImage({ fetch, storage }, url, name) },
    network: networkMonitor,
    transport: createStreamingTransport({ fetch, sink: storage.sink }),
  };
}
