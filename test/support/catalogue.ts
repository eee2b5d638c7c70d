/*
 * Builds a film and series service over a real store, filled from short descriptions of works.
 * Each work becomes a catalogue row and a library entry that share an id and a canonical key,
 * which ties the two together. The source goes in first, then the entries, then the rows of each
 * kind. The clock stands still at one instant throughout.
 */
import { type AudioVersion, fold } from '@/core/base';
import type { VodKind, VodRow } from '@/core/store';
import { VodService } from '@/core/vod';
import { openTestStore } from './store';
import { entryRow, newSource, vodRow } from './store-rows';

export const CATALOGUE_NOW = Date.UTC(2026, 5, 15, 12);

/** A dubbed film, unless it says otherwise. With `version: null` it has only its `language`, if any. */
export type TestWork = Partial<VodRow> & { id: string; kind?: VodKind; version?: AudioVersion | null };

/** The service over a real store that holds just these works, each with one entry. */
export async function openCatalogue(works: readonly TestWork[]) {
  const store = await openTestStore();
  // Defaults replace only undefined, so an explicit null version stays null instead of becoming
  // VF.
  const rows = works.map(({ kind = 'movie', version = 'VF', ...fields }) => {
    const { id, title = id, directors = [], cast = [] } = fields;
    const searchText = [title, ...directors, ...cast].map(fold).join(' | ');
    // Spread last, so a work that brings its own search text keeps it.
    return { kind, version, row: vodRow(id, { searchText, ...fields }) };
  });
  await store.sources.insert(newSource('a'));
  const entries = rows.map(({ kind, version, row: { id, canonicalKey, language } }) =>
    entryRow(id, { kind, canonicalKey, audioVersion: version, language, languageConfidence: 0.7 }),
  );
  await store.library.syncEntries('a', entries, CATALOGUE_NOW);
  for (const kind of ['movie', 'series'] as const) {
    await store.vod.apply(
      kind,
      rows.filter((work) => work.kind === kind).map(({ row }) => row),
      [],
      CATALOGUE_NOW,
    );
  }
  // Returned to the test, which opens adult content by setting the flag; the service reads it anew
  // at each call.
  const lock = { isOpen: false };
  const vod = new VodService({
    store,
    now: () => CATALOGUE_NOW,
    adultUnlocked: () => lock.isOpen,
    loadEpisodes: async () => {},
  });
  return { store, vod, lock };
}

/** `count` works named "prefix0", "prefix1"… */
export function several(count: number, prefix: string, fields: Omit<TestWork, 'id'> = {}): TestWork[] {
  return Array.from({ length: count }, (_, index) => ({ id: `${prefix}${index}`, ...fields }));
}

export function idsOf(items: readonly { id: string }[]): string[] {
  return items.map(({ id }) => id);
}
