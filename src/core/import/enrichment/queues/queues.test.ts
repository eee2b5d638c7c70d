/*
 * Checks the order in which films and shown works are handed out, and how the cache behaves when a
 * load is overtaken. The builders make films with only the fields that ranking and queueing read,
 * and `drain` empties a queue into its ids, so an expected order is a plain list.
 */
import { expect, test } from 'vitest';
import { hash53 } from '@/core/base';
import { ProbeQueue } from './probe-queue';
import { rankProbeQueue, ShelfTally, type ShelvedFilm } from './shelves';
import { VisibleQueue } from './visible-queue';
import { VodRowsCache } from './vod-rows-cache';

const miss = (rawGroup: string): ShelvedFilm => ({
  rawGroup,
  languageStatus: 'unavailable',
  languageConfidence: 0,
});
const decided = (rawGroup: string, languageConfidence: number): ShelvedFilm => ({
  rawGroup,
  languageStatus: 'decided',
  languageConfidence,
});
const film = (id: string, rawGroup: string | null, isRetry = false) => ({
  id,
  sourceId: id.split(':')[0] ?? '',
  rawGroup,
  isRetry,
});

function drain(queue: { next(): { id: string } | null }): string[] {
  const ids: string[] = [];
  for (let item = queue.next(); item; item = queue.next()) ids.push(item.id);
  return ids;
}

// `Dead` scores 1 + 10: its 30 misses count, and 0.85 is not a confidence that the examination
// gives. A single hit spares `One hit`, and `Young` is one film short of the limit.
test('shelves that name a language come first, and those where thirty films told nothing last', () => {
  const films = [
    ...Array(30).fill(miss('Dead')),
    decided('Dead', 0.85),
    ...Array(30).fill(miss('One hit')),
    decided('One hit', 0.8),
    ...Array(29).fill(miss('Young')),
  ];
  const groups = ['Dead', null, 'One hit', 'Young', 'Langlaise', 'Films EN FRANÇAIS'];
  // The ids follow the places in `groups`, which settles the tie at score 1. `Langlaise` is among
  // them because `anglais` must start at a word boundary.
  const ranked = rankProbeQueue(
    films,
    groups.map((group, place) => film(`a:${place}`, group)),
  );
  expect(ranked.map(({ rawGroup }) => rawGroup)).toEqual([
    'Films EN FRANÇAIS',
    'One hit',
    'Young',
    'Langlaise',
    null,
    'Dead',
  ]);
});

test('the queue hands out films in that order however they were added, with the retries last', () => {
  const groups = ['Dead', null, 'Action', 'Drame', 'In English'];
  // Hashing the index gives the same mix on every run. As 1009 is prime, the 300 ids carry
  // different numbers, and no two films tie.
  const films = Array.from({ length: 300 }, (_, index) => {
    const roll = hash53(`${index}`);
    return film(`src_${roll % 3}:xt_movie_${(index * 37) % 1009}`, groups[roll % 5] ?? null, roll % 7 === 0);
  });
  const tally = new ShelfTally();
  tally.add(miss('Dead'), 30);
  const queue = new ProbeQueue(tally);
  for (const waiting of films) queue.add(waiting);

  const ranked = rankProbeQueue(Array(30).fill(miss('Dead')), films);
  // `rankProbeQueue` ignores `isRetry`, so the retries are moved behind the others here, both
  // parts keeping their order.
  const expected = [...ranked.filter(({ isRetry }) => !isRetry), ...ranked.filter(({ isRetry }) => isRetry)];
  expect(drain(queue)).toEqual(expected.map(({ id }) => id));
});

test('a shelf that dies steps back at once, and a late film still gets its turn', () => {
  const tally = new ShelfTally();
  const queue = new ProbeQueue(tally);
  for (const waiting of [film('a:2', 'Docs'), film('a:3', 'Docs'), film('a:4', null)]) queue.add(waiting);
  expect(queue.next()?.id).toBe('a:2');
  // The score of `Docs` goes from 1 to 11, past the 2 of a film without a group.
  tally.add(miss('Docs'), 30);
  queue.add(film('a:1', 'Docs'));
  expect(drain(queue)).toEqual(['a:4', 'a:1', 'a:3']);
});

test('a load that entries changed under is not kept, and no reload hands a film out twice', async () => {
  let loads = 0;
  const cache = new VodRowsCache(async () => {
    loads++;
    const tally = new ShelfTally();
    const header = new ProbeQueue(tally);
    for (const id of ['a:1', 'a:2']) header.add(film(id, null));
    return { tally, header, panel: new ProbeQueue(tally) };
  });
  // Not awaited, so that `invalidate` comes while the load is under way. This call still gets its
  // film, but the next one loads again and has to skip `a:1`.
  const first = cache.next('header');
  cache.invalidate();
  const handedOut = [await first, await cache.next('header'), await cache.next('header')];
  expect(handedOut.map((queued) => queued?.id)).toEqual(['a:1', 'a:2', undefined]);
  expect(loads).toBe(2);
});

// With room for four, a later report goes first, a work shown again moves up, a blank id is
// dropped, and the end of a long report is cut.
test.each([
  [[['A', 'B', 'C'], ['D']], 'DABC'],
  [
    [
      ['A', 'B'],
      ['C', 'A'],
    ],
    'CAB',
  ],
  [[['A', '', 'B', 'C', 'D', 'E']], 'ABCD'],
])('works shown as %j are served as %s', (reports, expected) => {
  const queue = new VisibleQueue(4);
  for (const ids of reports) queue.add(ids.map((id) => ({ kind: 'movie', id })));
  expect(drain(queue).join('')).toBe(expected);
});
