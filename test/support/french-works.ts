import type { Store, VodKind, VodRow } from '@/core/store';
import { entryRow, newSource } from './store-rows';

/** Works with one French version each, so that the default preferences show them. Once for each kind. */
export async function storeFrenchWorks(store: Store, kind: VodKind, works: readonly VodRow[]): Promise<void> {
  const version = {
    sourceId: kind,
    kind,
    audioVersion: 'VF',
    language: 'fr',
    languageConfidence: 0.9,
  } as const;
  await store.sources.insert(newSource(kind));
  await store.library.syncEntries(
    kind,
    works.map(({ id, canonicalKey }) => entryRow(id, { ...version, canonicalKey })),
    0,
  );
  await store.vod.apply(
    kind,
    works.map((work) => ({ ...work, language: 'fr', audioLanguages: ['fr'] })),
    [],
    0,
  );
}
