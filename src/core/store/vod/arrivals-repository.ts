import type { TimeSlicer } from '@/core/base';
import { allOf, anyOf, type Condition, condition, isAmong } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { FACET_TABLES, WORK_TABLES } from './tables';
import { facetWhere } from './visibility';
import type { VodFilter, VodKind } from './work';

const TITLES_PER_STEP = 1000;

export type ArrivalsQuery = {
  /** The titles that the user can see. */
  filter: VodFilter;
  /** Whether filter and sources are those of the last call: what a change of them reveals was there before. */
  hasSameView: boolean;
  /** The sources whose new titles are news. */
  sourceIds: readonly string[];
};

/**
 * Knows every film and series that the library has held since it was first asked. A title that can't be seen yet,
 * for lack of a known language, is awaited.
 */
export class ArrivalsRepository {
  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer,
  ) {}

  /** Returns the ids of the titles that have arrived since the last call, each once. */
  async take(kind: VodKind, query: ArrivalsQuery): Promise<string[]> {
    const facets = FACET_TABLES[kind];
    const rules = rulesOf(query);
    const select = (columns: string, joined = '') =>
      `SELECT ${columns} FROM ${facets} f LEFT JOIN known_titles known USING (canonical_key) ${joined}`;

    const arrived: string[] = [];
    const settle = async (stretch: Condition) => {
      const unsettled = allOf(stretch, rules.isUnsettled);
      const hasAny = `${select('1')} WHERE ${unsettled.sql} LIMIT 1`;
      if (!(await this.database.driver.get(hasAny, unsettled.params))) return;

      await this.database.transaction(async (driver) => {
        const arrivals = allOf(unsettled, rules.hasArrived);
        const rows = await driver.all<{ id: string }>(
          `${select('work.id', `JOIN ${WORK_TABLES[kind]} work USING (canonical_key)`)} WHERE ${arrivals.sql}`,
          arrivals.params,
        );
        arrived.push(...rows.map(({ id }) => id));
        await driver.run(
          `INSERT OR REPLACE INTO known_titles (canonical_key, is_awaited)
           ${select(`f.canonical_key, ${rules.isAwaited.sql}`)} WHERE ${unsettled.sql}`,
          [...rules.isAwaited.params, ...unsettled.params],
        );
      });
    };
    await this.forEachStep(kind, settle);
    return arrived;
  }

  /** In the order of the known titles: in any other, each step would write to all of their table. */
  private async forEachStep(kind: VodKind, settle: (step: Condition) => Promise<void>): Promise<void> {
    const lastOfStep = `SELECT canonical_key AS lastKey FROM ${FACET_TABLES[kind]}
      WHERE canonical_key > ? ORDER BY canonical_key LIMIT 1 OFFSET ${TITLES_PER_STEP - 1}`;
    for (let after = ''; ; ) {
      const last = await this.database.driver.get<{ lastKey: string }>(lastOfStep, [after]);
      const isLater = condition('f.canonical_key > ?', after);
      if (!last) return settle(isLater);
      await settle(allOf(isLater, condition('f.canonical_key <= ?', last.lastKey)));
      after = last.lastKey;
      await this.slicer.maybeYield();
    }
  }

  async forget(): Promise<void> {
    await this.database.driver.run('DELETE FROM known_titles');
  }
}

function rulesOf({ filter, hasSameView, sourceIds }: ArrivalsQuery) {
  const isVisible = facetWhere(filter);
  const isListed = isAmong('entry.source_id', sourceIds);
  const isNews = condition(
    `EXISTS (SELECT 1 FROM entries entry WHERE entry.canonical_key = f.canonical_key AND ${isListed.sql})`,
    ...isListed.params,
  );
  const isNew = condition('known.canonical_key IS NULL');
  return {
    isUnsettled: anyOf(isNew, allOf(condition('known.is_awaited = 1'), isVisible)),
    hasArrived: allOf(
      isVisible,
      anyOf(allOf(isNew, isNews), hasSameView && condition('known.is_awaited = 1')),
    ),
    isAwaited: allOf(condition(`NOT ${isVisible.sql}`, ...isVisible.params), isNews),
  };
}
