import { createLogger, createMemorySink } from '@/core/base';
import { memorySecretStore } from '@/core/device';
import { type ImportDeps, ImportService, type SourceDraft } from '@/core/import';
import { type LibraryDeps, LibraryService } from '@/core/library';
import { createFetchHttpClient } from '@/core/sources';
import { openTestStore } from './store';

/** The import and the library over a real store, empty unless one is given. */
export async function openTestLibrary(overrides: Partial<ImportDeps & LibraryDeps> = {}) {
  const { sink, records: logs } = createMemorySink();
  const deps = {
    store: overrides.store ?? (await openTestStore()),
    secrets: memorySecretStore(),
    http: createFetchHttpClient(),
    logger: createLogger(sink),
    capabilities: () => ({ hevc: true, maxQuality: '4K' }) as const,
    ...overrides,
  };
  const importer = new ImportService(deps);
  // Keeps the examination of languages from changing the library behind a test's back.
  importer.setAppActive(false);
  return { ...deps, logs, importer, library: new LibraryService(deps) };
}

export type TestLibrary = Awaited<ReturnType<typeof openTestLibrary>>;

/** One line of a playlist. Its address follows from its name, unless `path` gives one. */
export type Line = { name: string; group?: string; tvgId?: string; logo?: string; path?: string };

export function playlistOf(lines: readonly (Line | string)[]): string {
  const entries = lines.map((line) => {
    const {
      name,
      group = '',
      tvgId = '',
      logo = '',
      path,
    }: Line = typeof line === 'string' ? { name: line } : line;
    const address = `http://streams.test/${path ?? `${encodeURIComponent(name)}.ts`}`;
    return `#EXTINF:-1 tvg-id="${tvgId}" tvg-logo="${logo}" group-title="${group}",${name}\n${address}\n`;
  });
  return `#EXTM3U\n${entries.join('')}`;
}

export function fileDraft(lines: readonly (Line | string)[]): SourceDraft {
  return { type: 'm3u-file', fileName: 'liste.m3u', read: async () => playlistOf(lines) };
}

export function panelDraft(account: { url: string; username: string; password: string }) {
  return {
    type: 'xtream',
    server: account.url,
    username: account.username,
    password: account.password,
  } as const;
}
