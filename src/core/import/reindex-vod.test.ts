import { fileDraft, openTestLibrary } from '@test/support/library';
import { expect, test, vi } from 'vitest';
import type { LanguageStatus } from '@/core/store';
import { isWorthTaking, VOD_CLASS_REVISION } from './reindex-vod';

test.each<[LanguageStatus, number, number, boolean]>([
  ['decided', 0.9, 0.85, false],
  ['decided', 0.9, 0.9, true],
  ['decided', 0.5, 0.1, true],
  ['unavailable', 0.2, 0.2, false],
  ['unavailable', 0.2, 0.5, true],
])(
  'a reading "%s" at %d meets another language at %d: replaced %s',
  (languageStatus, stored, confidence, isReplaced) => {
    const old = { language: 'en', languageConfidence: stored, languageStatus, audioVersion: null };
    expect(isWorthTaking(old, { ...old, language: 'fr', languageConfidence: confidence })).toBe(isReplaced);
  },
);

test('films read by older rules get the new reading and a new row, once, even when it takes two starts', async () => {
  const { importer, store } = await openTestLibrary();
  await importer.addSource(fileDraft([{ name: 'FR| Dune (2021) VF', path: 'movie/1.mkv' }]));
  const { driver } = store.database;
  const forget = () =>
    driver.exec(`UPDATE entries SET language = 'und', language_confidence = 0, audio_version = NULL;
                 UPDATE movies SET language = 'und'`);

  await forget();
  expect(await importer.reindexVodClassification()).toBe(1);
  expect(await driver.all('SELECT language FROM movies')).toEqual([{ language: 'fr' }]);

  await forget();
  expect(await importer.reindexVodClassification()).toBe(0);

  // From a revision that only rebuilds what changed, killed between the readings and the rows.
  await store.kv.set('vod-class-rev', VOD_CLASS_REVISION + 1);
  vi.spyOn(store.vod, 'apply').mockRejectedValueOnce(new Error('killed'));
  await expect(importer.reindexVodClassification()).rejects.toThrow('killed');
  await importer.reindexVodClassification();
  expect(await driver.all('SELECT language FROM movies')).toEqual([{ language: 'fr' }]);
});
