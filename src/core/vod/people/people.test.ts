/*
 * Checks the person page and the related titles against a small catalogue opened for each test.
 * The works are chosen so that credits differ in case, one name contains another, and one work has
 * the same person as director and actor.
 */
import { idsOf, openCatalogue, several, type TestWork } from '@test/support/catalogue';
import { expect, test } from 'vitest';

const WORKS: TestWork[] = [
  { id: 'two', title: 'Opération Corail 2', year: 2012, directors: ['Anne Morel'], cast: ['Luc Favre'] },
  { id: 'one', title: 'Opération Corail', year: 2009, directors: ['Anne Morel'], cast: ['Luc Favre'] },
  { id: 'solo', title: 'Seule', year: 2015, directors: ['Anne Morel'], cast: ['ANNE MOREL'] },
  { id: 'show', kind: 'series', year: 2020, cast: ['Anne Morel'] },
  { id: 'namesake', cast: ['Marianne Morel'] },
  { id: 'foreign', version: null, language: 'en', cast: ['Luc Favre'] },
];

test('a person’s page lists their works, newest first, under the name as credited', async () => {
  const { vod } = await openCatalogue(WORKS);
  // The lower case and the double space still lead to the credited spelling. Marianne Morel, whose
  // name ends in the same letters, stays out.
  const { name, directed, acted } = await vod.person('anne  morel');
  expect([name, idsOf(directed), idsOf(acted)]).toEqual([
    'Anne Morel',
    ['solo', 'two', 'one'],
    ['show', 'solo'],
  ]);
  // One letter is below the least key length, so no credits are searched and the trimmed input
  // comes back as the name.
  expect(await vod.person(' é ')).toEqual({ name: 'é', directed: [], acted: [] });
});

test('hundreds of works that hold a short name inside other words crowd out neither saga nor person', async () => {
  // 301 is above both the 300 works of the saga search and the 200 read for a person, and "Author"
  // and "Thornton" both contain "thor".
  const namesakes = several(301, 'a', { title: 'Author', year: 2025, cast: ['Billy Bob Thornton'] });
  const { vod } = await openCatalogue([
    ...namesakes,
    { id: 'one', title: 'Thor', cast: ['Thor'] },
    { id: 'two', title: 'Thor 2' },
  ]);
  expect(await vod.related('movie', 'two')).toMatchObject({ saga: [{ id: 'one' }, { id: 'two' }] });
  expect(idsOf((await vod.person('Thor')).acted)).toEqual(['one']);
});

test('related titles are the saga, then what else its people made', async () => {
  const { vod } = await openCatalogue(WORKS);
  // Luc Favre gets no row here: his works "two" and "one" are in the saga already, and "foreign"
  // isn't offered.
  expect(await vod.related('movie', 'two')).toMatchObject({
    saga: [{ id: 'one' }, { id: 'two' }],
    more: [{ title: 'Plus d’Anne Morel', role: 'director', items: [{ id: 'show' }, { id: 'solo' }] }],
  });
  // Director and actor are the same person under two spellings, which makes one row, with the
  // director's role.
  expect(await vod.related('movie', 'solo')).toMatchObject({ saga: [], more: [{ role: 'director' }] });
  expect(await vod.related('series', 'show')).toMatchObject({ more: [{ title: 'Plus avec Anne Morel' }] });
  expect(await vod.related('movie', 'foreign')).toMatchObject({
    more: [{ title: 'Plus avec Luc Favre', items: [{ id: 'two' }, { id: 'one' }] }],
  });
});
