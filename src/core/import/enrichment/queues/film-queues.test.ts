/*
 * Compares the film queues loaded from a store with the same queues worked out in memory from the
 * probing rules. A generated library of three sources mixes groups, language readings and past
 * probes, so that many combinations of the rules meet. Each queue is then drained and must match
 * film by film, order included.
 */
import { openTestStore } from '@test/support/store';
import { entryRow, newSource } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { hash53, MINUTE_MS } from '@/core/base';
import { memorySecretStore, writeSourceSecret } from '@/core/device';
import { awaitsPanel, HEADER_NEGATIVE_TTL_MS, headerProbeDue } from '@/core/import/enrichment/probe-policy';
import { xtreamMovieIdOf, xtreamMovieKey } from '@/core/sources';
import { type EntryRow, type HeaderProbe, type Store, type VodRawRow, variantId } from '@/core/store';
import { loadFilmQueues } from './film-queues';
import type { ProbeQueue } from './probe-queue';
import { rankProbeQueue } from './shelves';

/**
 * Twice the longest wait, so that a probe at 0 is overdue whatever its result, and one exactly
 * that wait old still has a positive time.
 */
const NOW = 2 * HEADER_NEGATIVE_TTL_MS;
const PANELS = ['a', 'b'];
/** Together, more than the store reads in one statement. */
const FILMS_PER_SOURCE = 900;
/**
 * null and the quotes check that group names survive being used in a query.
 */
const GROUPS = ['Dead', null, 'Action', 'Films "d’été"', 'In English'];
/**
 * The decided reading has to stay last, as `storeFilms` leaves it out by position.
 */
const READINGS: Partial<EntryRow>[] = [
  { languageStatus: 'unknown', languageConfidence: 0 },
  { languageStatus: 'unknown', languageConfidence: 0.3 },
  { languageStatus: 'error', languageConfidence: 0 },
  { languageStatus: 'unavailable', languageConfidence: 0 },
  { languageStatus: 'decided', languageConfidence: 0.9 },
];
/**
 * Covers a film never probed, results that are due, ones that are too fresh, and one dated in the
 * future.
 */
const PROBES: (HeaderProbe | null)[] = [
  null,
  { result: 'tracks', at: 0 },
  { result: 'error', at: 0 },
  { result: 'error', at: NOW - MINUTE_MS },
  { result: 'no-tracks', at: NOW - HEADER_NEGATIVE_TTL_MS },
  { result: 'unsupported', at: NOW - MINUTE_MS },
  { result: 'unsupported', at: NOW + MINUTE_MS },
];

test('the queues read from the store hold the films that the rules choose, in their order, retries last', async () => {
  const store = await openTestStore();
  const secrets = memorySecretStore();
  // The playlist never gets a secret, so none of its films may show up in a queue.
  for (const sourceId of [...PANELS, 'playlist']) await storeFilms(store, sourceId);
  const origin = { kind: 'xtream', baseUrl: 'http://tv.example', username: 'u', password: 'p' } as const;
  for (const sourceId of PANELS)
    await writeSourceSecret(secrets, sourceId, { origin, streamCredentials: null, epgUrl: null });

  const queues = await loadFilmQueues({ store, secrets, now: () => NOW });

  const ids = await store.database.driver.all<{ id: string }>('SELECT id FROM entries ORDER BY id');
  const films = (await store.library.vodRawRows(ids.map(({ id }) => id))).filter(
    ({ kind }) => kind === 'movie',
  );
  const results = await store.library.headerProbeResults();
  // The expected order: rank all candidates, keep those with a panel's movie key, then move
  // retries to the end without changing the order within either part.
  const ranked = (
    candidates: Omit<VodRawRow, 'kind' | 'rawName' | 'displayName'>[],
    isRetry: (id: string) => boolean,
  ) => {
    const ids = rankProbeQueue(films, candidates)
      .filter(({ sourceId, entryKey }) => PANELS.includes(sourceId) && xtreamMovieIdOf(entryKey) !== null)
      .map(({ id }) => id);
    // Keeps the comparison from passing on two empty or tiny lists.
    expect(ids.length).toBeGreaterThan(100);
    return [...ids.filter((id) => !isRetry(id)), ...ids.filter(isRetry)];
  };
  const unread = (await store.library.headerProbeCandidates()).filter(({ lastProbe }) =>
    headerProbeDue(lastProbe, NOW),
  );
  // A retry here is a film whose last header probe failed. In the panel queue below, it is one
  // whose language status is `error`.
  expect(drain(queues.header)).toEqual(ranked(unread, (id) => results.get(id) === 'error'));

  // The panel is asked only after a header was read and gave no tracks. A film with a failed
  // probe, or with none, stays out.
  const unanswered = films.filter(
    (film) => awaitsPanel(film) && ['no-tracks', 'unsupported'].includes(results.get(film.id) ?? ''),
  );
  const failed = new Set(
    films.filter(({ languageStatus }) => languageStatus === 'error').map(({ id }) => id),
  );
  expect(drain(queues.panel)).toEqual(ranked(unanswered, (id) => failed.has(id)));
});

async function storeFilms({ sources, library }: Store, sourceId: string): Promise<void> {
  const rows = Array.from({ length: FILMS_PER_SOURCE }, (_, index) => {
    // Hashing instead of chance gives the same library on every run, and the label in the hash
    // lets each trait vary on its own.
    const roll = (what: string, sides: number) => hash53(`${sourceId}${what}${index}`) % sides;
    // Films in the group `Dead` never get a decided language, since the roll below has one side
    // fewer for them.
    const rawGroup = GROUPS[roll('group', GROUPS.length)] ?? null;
    // About one key in twenty is not a panel's movie key, and must be filtered out of the queues.
    return entryRow(roll('key', 20) === 0 ? `m3u_${index}` : xtreamMovieKey(index), {
      sourceId,
      kind: roll('kind', 20) === 0 ? 'series' : 'movie',
      canonicalKey: `mv:${roll('title', 1000)}`,
      rawGroup,
      ...READINGS[roll('reading', READINGS.length - (rawGroup === 'Dead' ? 1 : 0))],
    });
  });
  await sources.insert(newSource(sourceId));
  await library.syncEntries(sourceId, rows, NOW);
  for (const [index, { entryKey }] of rows.entries()) {
    const id = variantId(sourceId, entryKey);
    const probe = PROBES[index % PROBES.length];
    if (probe) await library.rememberHeaderProbe(id, probe.result, probe.at);
    // Five and seven share no factor, so each kind of past probe occurs both with and without
    // noted tracks.
    if (index % 5 === 0) await library.noteTracks(id, ['fr'], [], NOW);
  }
}

function drain(queue: ProbeQueue): string[] {
  const ids: string[] = [];
  for (let film = queue.next(); film; film = queue.next()) ids.push(film.id);
  return ids;
}
