/*
 * Kills a child process at random moments while it adds, changes and removes sources, then opens
 * the same database and secrets here and checks that they recover. The rounds share one folder, so
 * each child goes on from the library that the round before repaired. After the start-up work and
 * a refresh, the contents must equal those of a fresh library given the same origins in the same
 * order.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { startStandIns } from '@test/stand-ins';
import { folderSecrets } from '@test/support/folder-secrets';
import { openTestLibrary, panelDraft, type TestLibrary } from '@test/support/library';
import { kill, nextMessage, runBundled } from '@test/support/run-bundled';
import { openTestStore } from '@test/support/store';
import { tempFolder } from '@test/support/temp-folder';
import { expect, onTestFinished, test } from 'vitest';
import { readSourceSecret, type SourceOrigin, secretKeyFor } from '@/core/device';
import type { OriginInput } from '@/core/import';
import type { Store } from '@/core/store';

const KILLS = 50;
const LATEST_KILL_MS = 400;
const guide = { channels: 20, programmesPerChannel: 4 };

test('fifty kills during imports and removals leave nothing that a start and a refresh don’t put right', async () => {
  const large = await startStandIns({ entries: 600, guide });
  const small = await startStandIns({ entries: 200, seed: 2, guide });
  onTestFinished(() => Promise.all([large.close(), small.close()]).then());
  const origins: OriginInput[] = [
    { type: 'm3u-url', url: large.playlistUrl() },
    { type: 'm3u-url', url: small.playlistUrl() },
    panelDraft(small),
  ];
  using folder = tempFolder();
  const [path, secretsFolder] = [folder.file('ivro.db'), folder.file('secrets')];
  const secrets = folderSecrets(secretsFolder);
  let killsBetweenSteps = 0;

  for (let round = 0; round < KILLS; round++) {
    const child = await runBundled('test/crashes/importer.ts', { input: { path, secretsFolder, origins } });
    await nextMessage(child);
    // The child has just said that its set-up is done, so the kill falls within the first 400 ms
    // of its changes.
    await sleep(Math.random() * LATEST_KILL_MS);
    await kill(child);
    expect(child.signalCode).toBe('SIGKILL');

    const app = await openTestLibrary({ store: await openTestStore(path), secrets });
    // Counted before any repair, to know whether a kill really fell between two steps that belong
    // together.
    if ((await keysOutOfStep(app.store)).length > 0) killsBetweenSteps++;
    // Either may come first: the user can ask for a refresh before the start has tidied up.
    if (round % 2 === 1) await refreshAll(app);
    // In even rounds nothing has been refreshed yet, so this call alone must bring entries and
    // rows back in step.
    await app.importer.finishInterruptedWork();
    expect(await keysOutOfStep(app.store)).toEqual([]);
    if (round % 2 === 0) await refreshAll(app);

    const sources = await app.library.sources();
    expect(sources.filter(({ status }) => status !== 'ok')).toEqual([]);
    // Compares both ways: no source may lack its secret, and no secret may outlive its source.
    expect(secrets.keys()).toEqual(sources.map(({ id }) => secretKeyFor(id)).sort());
    expect(await contentsOf(app.store)).toEqual(await undisturbedContents(app));
    await app.store.close();
  }

  // If no kill ever fell between two steps, the rounds above have not put the repair to the test.
  expect(killsBetweenSteps).toBeGreaterThan(0);
}, 240_000);

async function refreshAll({ library, importer }: TestLibrary): Promise<void> {
  for (const { id } of await library.sources()) await importer.resync(id);
}

/** Entries without their row, and rows without their entries. */
function keysOutOfStep({ database }: Store): Promise<unknown[]> {
  // Compares pairs of key and count in both directions, as EXCEPT tells only what its left side
  // has in excess. Episodes don't count as variants: a series with three episode entries and
  // nothing else sums to 0, which MAX raises to 1. A film stored twice but built with a count of 3
  // comes out twice, once from each side.
  return database.driver.all(`
    WITH built AS (
      SELECT canonical_key, variant_count FROM channels
      UNION ALL SELECT canonical_key, variant_count FROM movies
      UNION ALL SELECT canonical_key, variant_count FROM series
    ), stored AS (
      SELECT canonical_key, MAX(1, SUM(kind <> 'series-episode')) FROM entries GROUP BY 1
    )
    SELECT * FROM (SELECT * FROM built EXCEPT SELECT * FROM stored)
    UNION ALL SELECT * FROM (SELECT * FROM stored EXCEPT SELECT * FROM built)`);
}

function contentsOf({ database }: Store): Promise<unknown[]> {
  // Each query has a fixed order or gives a single count, apart from the last, which lists
  // programmes whose source is gone. For channels, it matters whether they are linked to the
  // guide, not to which entry.
  const queries = [
    'SELECT id, variant_count, epg_channel_id IS NOT NULL AS linked FROM channels ORDER BY id',
    'SELECT id, variant_count FROM movies ORDER BY id',
    'SELECT id, variant_count, episode_count FROM series ORDER BY id',
    'SELECT COUNT(*) FROM vod_genres',
    'SELECT COUNT(*) FROM epg_channels WHERE stream_key IS NULL',
    'SELECT source_id FROM programs WHERE source_id NOT IN (SELECT id FROM sources)',
  ];
  return Promise.all(queries.map((query) => database.driver.all(query)));
}

/**
 * Keyed by the origins in the order of their sources, so the same two origins the other way round
 * are built separately. This saves a full import whenever a round ends with a combination already
 * seen.
 */
const undisturbed = new Map<string, unknown[]>();

/** What the same sources give in a library that nothing ever interrupted. */
async function undisturbedContents({ library, secrets }: TestLibrary): Promise<unknown[]> {
  const origins: SourceOrigin[] = [];
  for (const { id } of await library.sources()) {
    // A source whose secret can't be read fails the test here, before anything is compared.
    origins.push((await readSourceSecret(secrets, id))?.origin ?? expect.unreachable());
  }
  const known = undisturbed.get(JSON.stringify(origins));
  if (known) return known;

  const { importer, store } = await openTestLibrary();
  for (const origin of origins) {
    if (origin.kind === 'm3u-url') await importer.addSource({ type: 'm3u-url', url: origin.url });
    if (origin.kind === 'xtream') await importer.addSource(panelDraft({ ...origin, url: origin.baseUrl }));
  }
  const contents = await contentsOf(store);
  undisturbed.set(JSON.stringify(origins), contents);
  return contents;
}
