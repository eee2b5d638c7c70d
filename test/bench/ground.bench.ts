/*
 * Benches the store, by migrating 100,000 entries from the first schema and opening a database
 * that is up to date, and two text rules on long inputs. The process with JIT does the store part,
 * then starts this same program without JIT for the texts. The check of isJitless picks the part,
 * and also keeps the child from starting another child.
 */
import { openNodeSqlite } from '@test/support/node-sqlite';
import { tempFolder } from '@test/support/temp-folder';
import { fold, redactText } from '@/core/base';
import { openStore } from '@/core/store';
import { migrate } from '@/core/store/migrate';
import { MIGRATIONS } from '@/core/store/migrations';
import { bestTimeMs, isJitless, report, runApart, timeMs } from './harness';

const TEXT_LENGTH = 1_000_000;

/**
 * The recursive query counts from 1 to 100,000. As 7919 and 100003 share no factor, each row gets
 * a canonical key of its own, in scattered order: row 1 gives 7919, and row 13 gives 102,947 -
 * 100,003 = 2944.
 */
const FILL_VERSION_ONE = `
  INSERT INTO sources (id, name, type, display_location, status, created_at) VALUES ('s', 's', 'm3u-url', 's', 'ok', 0);
  WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 100000)
  INSERT INTO entries (id, source_id, entry_key, kind, canonical_key, raw_name, display_name, locator, language,
    language_confidence, category, category_confidence, popularity, content_hash, updated_at)
  SELECT 's:' || n, 's', n, 'movie', 'mv:' || (n * 7919 % 100003), 'FR - Film ' || n, 'Film ' || n,
    'http://host/movie/{{u}}/{{p}}/' || n || '.mkv', 'fr', (n % 10) / 10.0, 'cinema', 1, n, n, 0
  FROM numbers`;

if (isJitless) {
  await benchTexts();
} else {
  await benchOpening();
  await runApart('test/bench/ground.bench.ts', { jitless: true });
}

async function benchOpening(): Promise<void> {
  using folder = tempFolder();
  const driver = openNodeSqlite(folder.file('ivro.db'));
  // Just the first migration runs here, so that the rows go into the old schema and the timed call
  // has all the later steps left to do on them.
  await migrate(driver, MIGRATIONS.slice(0, 1));
  const insertMs = await timeMs(() => driver.exec(FILL_VERSION_ONE));
  report({
    what: 'store: migrate 100,000 entries from version 1',
    figure: await timeMs(() => migrate(driver)),
    unit: 'ms',
    baseline: { what: 'inserting them', figure: insertMs },
  });
  await driver.close();

  const figure = await timeMs(async () => (await openStore(openNodeSqlite(folder.file('ivro.db')))).close());
  report({ what: 'store: open an up-to-date database', figure, unit: 'ms', atMost: 50 });
}

async function benchTexts(): Promise<void> {
  // A fractional count is rounded down, so a text can be up to one piece short of the full length.
  // The five characters of "/live" fit exactly 200,000 times.
  const repeated = (piece: string) => piece.repeat(TEXT_LENGTH / piece.length);
  const cases = [
    [
      'redactText, log lines',
      redactText,
      repeated('import failed for http://tv.example/live/jean/secret/12.ts after 3 tries\n'),
    ],
    ['redactText, one endless address', redactText, `http://tv.example${repeated('/live')}`],
    ['fold', fold, repeated('FR| L’Équipe TV ᴴᴰ (backup) ')],
  ] as const;
  for (const [name, rule, text] of cases) {
    const figure = await bestTimeMs(() => rule(text));
    report({ what: `${name}: 1,000,000 characters, no JIT`, figure, unit: 'ms', atMost: 500 });
  }
}
