/*
 * Checks the names and places shown for a source, and how an edit fills in an empty password.
 */
import { expect, test } from 'vitest';
import type { SourceOrigin } from '@/core/device';
import type { SourceDraft } from './source-draft';
import { defaultName, displayLocationOf, originOf } from './source-identity';

const read = async () => '';

test.each<[SourceDraft, string]>([
  [{ type: 'm3u-url', url: 'http://tv.test/a.m3u', name: ' Salon ' }, 'Salon'],
  [{ type: 'm3u-url', url: 'http://tv.test:8080/a.m3u', name: '  ' }, 'tv.test:8080'],
  [{ type: 'm3u-url', url: 'pas un lien' }, 'Liste M3U'],
  [{ type: 'm3u-file', fileName: 'Sport.M3U8', read }, 'Sport'],
  [{ type: 'm3u-file', fileName: '.m3u', read }, 'Liste M3U'],
  [{ type: 'xtream', server: 'panel.test:81/', username: 'jean', password: 'x' }, 'panel.test:81'],
])('%o is named %s', (draft, name) => {
  expect(defaultName(draft)).toBe(name);
});

test('a link without a host is shown without its password', () => {
  // No host can be read from this link, so the text shown comes from the link itself and has to be
  // redacted.
  expect(displayLocationOf({ kind: 'm3u-url', url: 'http://:x/?password=secret' })).not.toContain('secret');
});

test('an empty password keeps a panel’s, and is refused where there is none to keep', () => {
  // The spaces around the password are part of it and must outlast the edit, while those around
  // the user name are trimmed.
  const panel: SourceOrigin = {
    kind: 'xtream',
    baseUrl: 'http://panel.test',
    username: 'a',
    password: ' p ',
  };
  const edit = {
    name: '',
    origin: { type: 'xtream', server: 'panel.test', username: ' b ', password: '' },
  } as const;

  expect(originOf(panel, edit)).toEqual({ ...panel, username: 'b' });
  // A stored file has no password to fall back on.
  expect(() => originOf({ kind: 'm3u-file', fileName: 'a.m3u' }, edit)).toThrow('Missing password');
});
