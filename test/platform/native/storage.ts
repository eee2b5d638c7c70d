import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach } from 'vitest';

/** The storage of the phone that the fake native modules share. Each test gets an empty one. */
export const storage = {
  root: '',
  freeBytes: Number.POSITIVE_INFINITY,
  /** What other apps offer, under "content://" addresses. It can't be opened, only copied. */
  documents: new Map<string, string>(),
};

beforeEach(() => {
  storage.root = mkdtempSync(join(tmpdir(), 'ivro-phone-'));
  storage.freeBytes = Number.POSITIVE_INFINITY;
  storage.documents.clear();
});
afterEach(() => rmSync(storage.root, { recursive: true, force: true }));
