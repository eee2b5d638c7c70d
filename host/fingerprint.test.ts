/*
 * Checks which changes to a folder give it a new fingerprint, by taking one before and one after
 * each change.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { fingerprint } from './fingerprint';

test.each<[string, boolean, (file: (name: string) => string) => void]>([
  ['writing a file', true, (file) => writeFileSync(file('a.ts'), 'changed')],
  ['removing a file', true, (file) => rmSync(file('a.ts'))],
  ['adding a test', false, (file) => writeFileSync(file('a.test.ts'), '')],
])('%s calls for a new build: %s', (_, isNew, change) => {
  using folder = tempFolder();
  // Empty at first, so that writing "changed" moves the size from 0 to 7, whatever the clock says.
  writeFileSync(folder.file('a.ts'), '');
  const before = fingerprint([folder.path], null);
  change(folder.file);
  expect(fingerprint([folder.path], null) !== before).toBe(isNew);
});
