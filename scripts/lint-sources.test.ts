/*
 * Tries both source checks on short snippets of code, passed as strings and never run. The layer
 * cases also give a made-up path, since the verdict depends on where the importing file stands.
 */
import { expect, test } from 'vitest';
import { layerFaults } from './layers';
import { phoneEngineFaults } from './phone-engine';

// Each row holds a label, the importing file, its source and a part of the expected message, or
// null where the import is allowed.
test.each([
  ['an earlier feature', 'features/home/Home.tsx', "import { A } from '@/features/posters';", null],
  ['its own files', 'core/vod/a/b.ts', "import { c } from '@/core/vod/c';", null],
  ['the services', 'state/a.ts', "import type { S } from '@/core/services';", null],
  ['a later feature', 'features/posters/A.tsx', "import {\n  B,\n} from '@/features/home';", 'stands after'],
  ['a later core folder', 'core/sports/index.ts', "export { a } from '@/core/picks';", 'stands after'],
  ['past an index', 'features/home/A.tsx', "import { B } from '@/features/posters/B';", 'through its index'],
  ['past an index, relatively', 'core/services.ts', "import { a } from './vod/a';", 'through its index'],
  ['later, at run time', 'ui/a.ts', "const state = await import('@/state');", 'stands after'],
  ['from an unlisted folder', 'core/novel/a.ts', '', 'no place'],
  ['React into the core', 'core/vod/a.ts', "import 'react-native';", 'no React'],
  ['a test helper', 'shell/a.ts', "import { a } from '@test/support/store';", 'ships without'],
])('importing %s', (_, file, source, fault) => {
  // Comparing the whole list also fails a case that reports a second fault.
  expect(layerFaults(file, source)).toEqual(fault ? [expect.stringContaining(fault)] : []);
});

// In the last row, `/tv/v` inside a string only looks like a regular expression with the `v` flag,
// so no fault may be found.
test.each([
  ['list.toSorted()', 1],
  ['const LETTER = /[\\p{L}--x]/gv;', 1],
  ['new Intl.RelativeTimeFormat()', 1],
  ["new Intl.Collator('fr'); get('/tv/v', 1)", 0],
])('the phone and %s', (source, faults) => {
  expect(phoneEngineFaults(source)).toHaveLength(faults);
});
