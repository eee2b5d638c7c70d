/*
 * Runs the real download service on one film, with a database and a folder on disk under the same
 * home. A second call with that home finds the rows and partial files of the first. The service is
 * started, given the film, watched until it completes or fails, and stopped in both cases.
 */
import { mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import { open } from 'node:fs/promises';
import { join } from 'node:path';
import { AdultLock, memorySecretStore } from '@/core/device';
import {
  createStreamingTransport,
  type DownloadAdapters,
  DownloadService,
  type DownloadServiceDeps,
  GB,
} from '@/core/downloads';
import { openTestStore } from './store';
import { requestOf, variantAt } from './test-player';

/** Downloads the film at `url` into a real folder with Node's network, going on from what `home` holds. */
export async function downloadFilm(
  home: string,
  url: string,
  deps: Partial<DownloadServiceDeps> = {},
): Promise<void> {
  const secrets = memorySecretStore();
  // Films and episodes share this answer, which ignores what was asked and points at the given
  // address.
  const request = async () => requestOf('movie', 'film', { ...variantAt('film'), locator: url });
  const downloads = new DownloadService({
    store: await openTestStore(join(home, 'ivro.db')),
    secrets,
    adult: new AdultLock({ secrets }),
    vod: { movieRequest: request, episodeRequest: request },
    adapters: folderAdapters(join(home, 'downloads')),
    ...deps,
  });
  await downloads.start();
  await downloads.enqueueMovie('film');
  await new Promise<void>((resolve, reject) => {
    // Other states, a pause included, keep the promise waiting; there is no time limit here.
    const check = () => {
      const row = downloads.getView().items[0]?.row;
      if (row?.status === 'completed') resolve();
      if (row?.status === 'failed') reject(new Error(`The download failed: ${row.failReason}`));
    };
    downloads.subscribe(check);
    // Covers a download that ended before the subscription, which might bring no further notice.
    check();
  }).finally(() => downloads.stop());
}

function folderAdapters(folder: string): DownloadAdapters {
  const pathOf = (name: string) => join(folder, name);
  return {
    files: {
      ensureFolder: async () => void mkdirSync(folder, { recursive: true }),
      pathOf,
      playUriOf: pathOf,
      // A missing file yields null instead of an exception, which keeps it distinct from an empty
      // file of size 0.
      size: async (name) => statSync(pathOf(name), { throwIfNoEntry: false })?.size ?? null,
      remove: async (name) => rmSync(pathOf(name), { force: true }),
      list: async () => readdirSync(folder),
      // A fixed figure, so the result does not depend on the disk of the machine.
      freeBytes: async () => 100 * GB,
      saveImage: async () => false,
    },
    network: { current: async () => 'wifi', watch: () => () => {} },
    transport: createStreamingTransport({
      fetch,
      sink: {
        async open(path, mode) {
          // Append keeps the bytes already there, while the other mode empties the file first.
          const file = await open(path, mode === 'append' ? 'a' : 'w');
          return { write: (bytes) => file.writeFile(bytes), close: () => file.close() };
        },
      },
    }),
    containers: () => ['mp4'],
  };
}
