import type { TimeSlicer } from '@/core/base';
import { runByIds, stepsOver, type WriteStep, writeInSteps } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import type { SqlDriver } from '@/core/store/sql-driver';
import { placeholders } from '@/core/store/statements';
import {
  deleteChannels,
  idsWithPrograms,
  insertChannels,
  PROGRAM_COLUMNS,
  programDeletionSteps,
  programHandoverSteps,
  UPDATE_CHANGED_PROGRAM,
  writePrograms,
} from './guide-writes';
import type { NewGuideChannel, Program } from './program';

const PROGRAMS_PER_STEP = 500;
const STEPS_PER_CACHE_RELEASE = 10;

// Not a temporary table, which the phone would keep in memory. A null title stands for a programme
// that is stored already, unchanged.
const CREATE_GUIDE_DRAFTS = `
  CREATE TABLE IF NOT EXISTS guide_drafts (
    draft INTEGER, epg_channel_id TEXT, start INTEGER, stop INTEGER,
    title TEXT, description TEXT, category TEXT, search_text TEXT,
    PRIMARY KEY (draft, epg_channel_id, start)
  ) WITHOUT ROWID`;

/** Run at app start, to drop what a killed import left behind. It may fail. */
export const DROP_GUIDE_DRAFTS = 'DROP TABLE IF EXISTS guide_drafts;';

/**
 * A source's new guide while it comes in, batch by batch. It is not visible before `publish`, and the old
 * guide stays until then. End every draft with `publish` or `discard`.
 */
export class GuideDraft {
  private readonly channels = new Map<string, NewGuideChannel>();
  /** How many programmes came for each guide channel id, declared or not. */
  private readonly programCounts = new Map<string, number>();
  private stepCount = 0;

  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer,
    private readonly sourceId: string,
    private readonly draftId: number,
  ) {}

  /** Of two channels with one id, or two programmes with one channel and start, the later stays. */
  async add(channels: readonly NewGuideChannel[], programs: readonly Program[]): Promise<void> {
    for (const channel of channels) this.channels.set(channel.id, channel);
    if (programs.length === 0) return;
    if (this.programCounts.size === 0) await this.prepare();
    for (const { epgChannelId } of programs) {
      this.programCounts.set(epgChannelId, (this.programCounts.get(epgChannelId) ?? 0) + 1);
    }
    await this.write(stepsOver(programs, (driver, slice) => this.stage(driver, slice), PROGRAMS_PER_STEP));
  }

  /**
   * Replaces the source's guide, a few channels at a time: each has either its old programmes or its new ones
   * at every moment. The panel's short guides are deleted too, unless `keepStreamGuides`. With `keepsPast`, what ended
   * before a channel's new programmes begin stays, for its replays.
   */
  async publish({ keepStreamGuides = false, keepsPast = false } = {}): Promise<void> {
    const stored = await this.database.driver.all<{ id: string; stream_key: string | null }>(
      'SELECT id, stream_key FROM epg_channels WHERE source_id = ?',
      [this.sourceId],
    );
    const kept = new Set(
      stored.filter((row) => keepStreamGuides && row.stream_key !== null).map(({ id }) => id),
    );
    const goneChannels = stored.map(({ id }) => id).filter((id) => !kept.has(id) && !this.channels.has(id));
    const unlisted = (await idsWithPrograms(this.database.driver, this.slicer, this.sourceId)).filter(
      (id) => !kept.has(id) && !this.programCounts.has(id),
    );

    await this.write([
      ...stepsOver([...this.channels.values()], (driver, slice) =>
        insertChannels(driver, this.sourceId, slice),
      ),
      ...this.channelGroups().map((ids) => (driver: SqlDriver) => this.swap(driver, ids, keepsPast)),
      // Two sources often list the same guide channel, and only the last one to write owns its programmes.
      ...programHandoverSteps(this.sourceId, unlisted),
      ...programDeletionSteps(this.sourceId, unlisted),
      ...stepsOver(goneChannels, (driver, ids) => deleteChannels(driver, this.sourceId, ids)),
    ]);
    this.programCounts.clear();
  }

  /** Drops whatever was not published; nothing to do after a `publish` that succeeded. */
  async discard(): Promise<void> {
    await this.write(this.channelGroups().map((ids) => (driver: SqlDriver) => this.unstage(driver, ids)));
    this.programCounts.clear();
  }

  /** A start that could not clean up leaves old drafts, and their numbers are given again. */
  private async prepare(): Promise<void> {
    const { driver } = this.database;
    await driver.exec(CREATE_GUIDE_DRAFTS);
    const sql = `DELETE FROM guide_drafts WHERE draft = ? AND (epg_channel_id, start) IN (
      SELECT epg_channel_id, start FROM guide_drafts WHERE draft = ? LIMIT ${PROGRAMS_PER_STEP})`;
    while ((await driver.run(sql, [this.draftId, this.draftId])).changes > 0) await this.slicer.maybeYield();
  }

  private stage(driver: SqlDriver, programs: readonly Program[]): Promise<void> {
    const ifChanged = (column: string) => `CASE WHEN same.start IS NULL THEN incoming.${column} END`;
    const statement = {
      head: `WITH incoming (${PROGRAM_COLUMNS}) AS (`,
      tail: `) INSERT OR REPLACE INTO guide_drafts
        SELECT ${this.draftId}, incoming.epg_channel_id, incoming.start, incoming.stop,
          ${['title', 'description', 'category', 'search_text'].map(ifChanged).join(', ')}
        FROM incoming LEFT JOIN programs same
          ON same.epg_channel_id = incoming.epg_channel_id AND same.start = incoming.start
          AND +same.stop = incoming.stop AND same.title = incoming.title AND +same.source_id = incoming.source_id
          AND same.description IS incoming.description AND same.category IS incoming.category`,
    };
    return writePrograms(driver, statement, this.sourceId, programs);
  }

  private async swap(driver: SqlDriver, ids: readonly string[], keepsPast: boolean): Promise<void> {
    const inGroup = `epg_channel_id IN (${placeholders(ids.length)})`;
    await driver.run(
      `DELETE FROM programs WHERE ${inGroup} AND NOT EXISTS (
         SELECT 1 FROM guide_drafts d
         WHERE d.draft = ? AND d.epg_channel_id = programs.epg_channel_id AND d.start = programs.start
       ) AND source_id = ? AND (? OR stop > (
         SELECT MIN(d.start) FROM guide_drafts d WHERE d.draft = ? AND d.epg_channel_id = programs.epg_channel_id))`,
      [...ids, this.draftId, this.sourceId, keepsPast ? 0 : 1, this.draftId],
    );
    await driver.run(
      `INSERT INTO programs (${PROGRAM_COLUMNS})
       SELECT epg_channel_id, start, stop, title, description, category, search_text, ?
       FROM guide_drafts WHERE draft = ? AND ${inGroup} AND title IS NOT NULL ${UPDATE_CHANGED_PROGRAM}`,
      [this.sourceId, this.draftId, ...ids],
    );
    await this.unstage(driver, ids);
  }

  private unstage(driver: SqlDriver, ids: readonly string[]): Promise<void> {
    const sqlFor = (marks: string) =>
      `DELETE FROM guide_drafts WHERE epg_channel_id IN (${marks}) AND draft = ?`;
    return runByIds(driver, ids, sqlFor, [this.draftId]);
  }

  /** The draft's guide channel ids, in groups of about a step's worth of programmes. */
  private channelGroups(): string[][] {
    const groups: string[][] = [];
    let room = 0;
    for (const id of [...this.programCounts.keys()].sort()) {
      if (room <= 0) {
        groups.push([]);
        room = PROGRAMS_PER_STEP;
      }
      groups.at(-1)?.push(id);
      room -= this.programCounts.get(id) ?? 0;
    }
    return groups;
  }

  private write(steps: readonly WriteStep[]): Promise<void> {
    // A guide passes through once: it would fill the whole page cache with pages that nobody reads again.
    const releasingCache = (step: WriteStep) => async (driver: SqlDriver) => {
      if (++this.stepCount % STEPS_PER_CACHE_RELEASE === 0) await driver.exec('PRAGMA shrink_memory');
      await step(driver);
    };
    return writeInSteps(this.database, this.slicer, steps.map(releasingCache));
  }
}
