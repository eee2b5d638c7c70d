import { bodyLengthOf, classifyTransportError, forEachChunk, requestSource } from '@/core/sources';
import type { GuideDeps, GuideProgressListener } from './guide-types';
import { GuideDecoder } from './xmltv/guide-decoder';
import { type XmltvBatch, XmltvParser, type XmltvStats, type XmltvWindow } from './xmltv/xmltv-parser';

export type XmltvDownload = {
  url: string;
  window: XmltvWindow;
  /** Awaited before more is read from the network, so that a slow store holds the download back. */
  onBatch: (batch: XmltvBatch) => Promise<void>;
  onProgress?: GuideProgressListener;
};

const DOWNLOAD_TIMEOUT_MS = 180_000;
// Most servers don't tell how long a guide is. Its progress then counts on this much more, always: it slows
// down, but never stands still.
const SUPPOSED_REST_BYTES = 20_000_000;
// Small, so that programmes are garbage-collected early: objects that survive a collection make the engine
// grow its heap.
const PROGRAMS_PER_BATCH = 200;

/** Streams a guide from the network to `onBatch`. A truncated document yields its complete elements. */
export async function downloadXmltv(
  { http, connectivity, slicer }: GuideDeps,
  { url, window, onBatch, onProgress }: XmltvDownload,
): Promise<XmltvStats & { isComplete: boolean }> {
  const response = await requestSource({ http, connectivity }, url, 'epg', {
    timeoutMs: DOWNLOAD_TIMEOUT_MS,
  });
  const total = bodyLengthOf(response) ?? 0;
  const decoder = new GuideDecoder();
  const parser = new XmltvParser(window);
  let batch: XmltvBatch = { channels: [], programs: [] };
  let done = 0;

  const collect = ({ channels, programs }: XmltvBatch) => {
    batch.channels.push(...channels);
    batch.programs.push(...programs);
  };
  const parse = async (slices: Iterable<string>) => {
    for (const text of slices) {
      collect(parser.push(text));
      await slicer().maybeYield();
      if (batch.programs.length < PROGRAMS_PER_BATCH) continue;
      await onBatch(batch);
      batch = { channels: [], programs: [] };
    }
  };

  await forEachChunk(
    response.body,
    async (bytes) => {
      await parse(decoder.push(bytes));
      done += bytes.length;
      onProgress?.({ stage: 'epg', done, total: total >= done ? total : done + SUPPOSED_REST_BYTES });
    },
    (error) => classifyTransportError(error, connectivity),
  );
  await parse(decoder.end());
  collect(parser.end());
  await onBatch(batch);
  return { ...parser.stats, isComplete: parser.isComplete };
}
