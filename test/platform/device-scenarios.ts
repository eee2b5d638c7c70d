/*
 * Lists the checks that a platform's database, secret store, logger and host description must
 * pass. Each run drives the adapters and returns plain data to be held against expected, so a
 * wrong value shows up as a difference between the two.
 */
import { failureOf, type Scenario } from './scenario';

export const DEVICE_SCENARIOS: Scenario[] = [
  {
    title: 'the database gives back each kind of value, counts changes, and has no first row of nothing',
    async run({ adapters: { sql } }) {
      await sql.exec('CREATE TABLE kinds (text, whole, real, none); CREATE TABLE blobs (bytes);');
      // The first four values fill row one and the last fills the text of row two. The large
      // integer does not fit in 32 bits, so a narrowing adapter would return another number.
      const inserted = await sql.run('INSERT INTO kinds VALUES (?, ?, ?, ?), (?, 0, 0.5, NULL)', [
        'L’été ᴴᴰ 🎬',
        1_700_000_000_123,
        -1.5,
        null,
        '',
      ]);
      const blobs = [new Uint8Array([0, 255]), new Uint8Array([1, 2]), new Uint8Array([3, 4])];
      await sql.run('INSERT INTO blobs VALUES (?), (?), (?)', blobs);
      // Reads go through the separate reader where the adapter has one, which also checks that it
      // sees what sql has just written.
      const reader = sql.reader ?? sql;
      const read = await reader.all<{ bytes: Uint8Array }>('SELECT bytes FROM blobs');
      // Bytes of another type become false and so fail the comparison. The three blobs differ, so
      // rows sharing one buffer would be noticed.
      return {
        inserted,
        rows: await reader.all('SELECT * FROM kinds'),
        bytes: read.map(({ bytes }) => bytes instanceof Uint8Array && [...bytes]),
        isAbsent: (await reader.get('SELECT * FROM kinds WHERE whole = ?', [7])) === undefined,
        json: await reader.all('SELECT value FROM json_each(?)', ['["a"]']),
      };
    },
    expected: {
      inserted: { changes: 2 },
      rows: [
        { text: 'L’été ᴴᴰ 🎬', whole: 1_700_000_000_123, real: -1.5, none: null },
        { text: '', whole: 0, real: 0.5, none: null },
      ],
      bytes: [
        [0, 255],
        [1, 2],
        [3, 4],
      ],
      isAbsent: true,
      json: [{ value: 'a' }],
    },
  },
  {
    title: 'the database enforces foreign keys, says why it refuses, and goes on working',
    async run({ adapters: { sql } }) {
      await sql.exec('CREATE TABLE parents (id PRIMARY KEY); CREATE TABLE children (id REFERENCES parents);');
      // No parent exists yet, so this insert must be refused; the next one shows that the
      // connection still works.
      const failure = await failureOf(sql.run('INSERT INTO children VALUES (1)'));
      return [failure?.includes('FOREIGN KEY'), await sql.run('INSERT INTO parents VALUES (1)')];
    },
    expected: [true, { changes: 1 }],
  },
  {
    title: 'a secret is replaced and deleted in the order it was asked',
    async run({ adapters: { secrets } }) {
      const before = await secrets.get('ivro.a');
      // All four calls start before any is awaited, so the result is right only if the adapter
      // applies them in call order.
      await Promise.all([
        secrets.set('ivro.a', 'old'),
        secrets.set('ivro.a', 'mot de passé'),
        secrets.set('ivro.b', 'gone'),
        secrets.delete('ivro.b'),
      ]);
      return [before, await secrets.get('ivro.a'), await secrets.get('ivro.b')];
    },
    expected: [null, 'mot de passé', null],
  },
  {
    title: 'the host is a phone without a television, and keeps the newest 400 log records',
    async run({ adapters, formFactor, corsRestricted, devAccount, tv, logs }) {
      // With 401 records the first drops out, leaving "record 2" in front. Older entries drop out
      // too, so the log need not start empty.
      for (let count = 1; count <= 401; count++) adapters.logger?.debug(`record ${count}`);
      const log = [logs().length, logs()[0]?.event];
      return { formFactor, corsRestricted, hasAccount: Boolean(devAccount), route: tv.route(), log };
    },
    expected: {
      formFactor: 'android',
      corsRestricted: false,
      hasAccount: false,
      route: { kind: 'here', blocked: null },
      log: [400, 'record 2'],
    },
  },
];
