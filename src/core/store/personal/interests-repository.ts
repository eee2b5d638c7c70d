/*
 * Keeps interests in one table, with the two booleans stored as numbers and the terms as JSON
 * text. `upsert` writes that form and `toInterest` undoes it for both reads, so a change to a
 * column's form has to be made on both sides. Calls that must hold together go through
 * `inOneStep`.
 */
import { flag, parseTexts, type Stored } from '@/core/store/columns';
import type { Database } from '@/core/store/database';
import type { Interest } from './records';

type InterestRow = Stored<Interest, 'notify' | 'adult', 'terms'>;

const SELECT =
  'SELECT id, kind, label, terms_json AS terms, notify, adult, created_at AS createdAt FROM interests';

export class InterestsRepository {
  constructor(private readonly database: Database) {}

  /** No other write comes between what the work reads and what it writes through `interests`. */
  inOneStep<T>(work: (interests: InterestsRepository) => Promise<T>): Promise<T> {
    // `work` has to call the repository it is given, which runs on the joined database; calls on
    // the outer one would not go through that handle.
    return this.database.transaction((_, joined) => work(new InterestsRepository(joined)));
  }

  /** The oldest first. */
  async list(): Promise<Interest[]> {
    // The id settles the order of interests with equal creation times.
    return (await this.database.driver.all<InterestRow>(`${SELECT} ORDER BY created_at, id`)).map(toInterest);
  }

  async get(id: string): Promise<Interest | null> {
    const row = await this.database.driver.get<InterestRow>(`${SELECT} WHERE id = ?`, [id]);
    return row ? toInterest(row) : null;
  }

  /** An existing interest keeps its creation time. */
  async upsert({ id, kind, label, terms, notify, adult, createdAt }: Interest): Promise<void> {
    await this.database.driver.run(
      `INSERT INTO interests (id, kind, label, terms_json, notify, adult, created_at) VALUES (?, ?, ?, ?, ?, ?, ?)
       ON CONFLICT (id) DO UPDATE SET kind = excluded.kind, label = excluded.label,
         terms_json = excluded.terms_json, notify = excluded.notify, adult = excluded.adult`,
      [id, kind, label, JSON.stringify(terms), flag(notify), flag(adult), createdAt],
    );
  }

  /** Returns whether the interest existed. */
  async remove(id: string): Promise<boolean> {
    return (await this.database.driver.run('DELETE FROM interests WHERE id = ?', [id])).changes > 0;
  }
}

function toInterest(row: InterestRow): Interest {
  // The spread comes first so that the converted values replace the raw columns of the same names.
  return { ...row, terms: parseTexts(row.terms), notify: row.notify === 1, adult: row.adult === 1 };
}
