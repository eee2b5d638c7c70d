import { DAY_MS } from '@/core/base';
import { selectByIds } from './batches';
import type { Database } from './database';
import { insertMany } from './statements';

const PROGRAMME_TRANSLATION_TTL_MS = 90 * DAY_MS;

export type TranslationKind = 'work' | 'programme';

export type Translation = { hash: string; fr: string };

/** French translations, by the hash of their source text. */
export class TranslationsRepository {
  constructor(private readonly database: Database) {}

  async find(hashes: readonly string[]): Promise<Map<string, string>> {
    const sqlFor = (marks: string) => `SELECT hash, fr FROM translations WHERE hash IN (${marks})`;
    const rows = await selectByIds<Translation>(this.database.driver, hashes, sqlFor);
    return new Map(rows.map(({ hash, fr }) => [hash, fr]));
  }

  /** A text keeps its first translation. */
  save(items: readonly Translation[], createdAt: number, kind: TranslationKind = 'work'): Promise<void> {
    const rows = items.map(({ hash, fr }) => [hash, fr, createdAt, kind]);
    return insertMany(
      this.database.driver,
      'INSERT OR IGNORE INTO translations (hash, fr, created_at, kind)',
      4,
      rows,
    );
  }

  /** Returns how many were deleted. Translations of films and series are never pruned. */
  async pruneProgrammes(now: number): Promise<number> {
    const sql = `DELETE FROM translations WHERE kind = 'programme' AND created_at < ?`;
    return (await this.database.driver.run(sql, [now - PROGRAMME_TRANSLATION_TTL_MS])).changes;
  }
}
