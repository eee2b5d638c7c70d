/*
 * Checks three rules of the downloads repository against a test store: queue order after a row is
 * rewritten, which fields a patch may change, and how damaged column values are read back.
 */
import { openTestStore } from '@test/support/store';
import { DOWNLOAD_ROW } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import type { DownloadPatch } from './download';

const ROW = DOWNLOAD_ROW;

// Writing `a` again gives its row a new rowid, so with equal `queuedAt` it now sorts after `b`.
test('a row written again goes behind those queued at the same time', async () => {
  const { downloads } = await openTestStore();
  for (const itemId of ['a', 'b', 'c', 'a']) await downloads.upsert({ ...ROW, itemId });
  await downloads.remove(['c']);
  expect(await downloads.all()).toEqual([{ ...ROW, itemId: 'b' }, ROW]);
});

test('a patch changes the fields it names, and never what the download is', async () => {
  const { downloads } = await openTestStore();
  await downloads.upsert(ROW);
  await downloads.update('a', {});
  // `bytesTotal` is named without a value and becomes null, while `title` and the made-up key are
  // no changeable columns and are dropped.
  await downloads.update('a', {
    kept: true,
    bytesTotal: undefined,
    title: 'Autre',
    'x = 1; --': 1,
  } as DownloadPatch);
  expect(await downloads.get('a')).toEqual({ ...ROW, kept: true, bytesTotal: null });
});

test('unknown stored values read as the safe ones', async () => {
  const { downloads, database } = await openTestStore();
  await downloads.upsert(ROW);
  // `[` is not valid JSON, so the headers read as null.
  await database.driver.run(`UPDATE downloads SET status = 'odd', kind = 'odd', headers_json = '['`);
  expect(await downloads.get('a')).toEqual({ ...ROW, status: 'failed', headers: null });
});
