/*
 * Puts one object on `window` through which a test can start the core services and add an M3U
 * playlist by its address. `boot` has to finish before `addPlaylist`, which throws until then.
 */
import { createIvroServices, type IvroServices } from '@/core/services';
import { createHostPlatform } from '@/platform';

let services: IvroServices | undefined;

/** The real core on the browser's adapters, without any screen. */
const importPage = {
  async boot(): Promise<number> {
    const start = performance.now();
    services = await createIvroServices((await createHostPlatform()).adapters);
    return performance.now() - start;
  },
  async addPlaylist(url: string) {
    if (!services) throw new Error('Not booted');
    return services.importer.addSource({ type: 'm3u-url', url });
  },
};

declare global {
  interface Window {
    importPage: typeof importPage;
  }
}

window.importPage = importPage;
