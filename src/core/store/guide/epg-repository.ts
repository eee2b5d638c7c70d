import { HOUR_MS, noYield, type TimeSlicer } from '@/core/base';
import { selectByIds, stepsOver, writeInSteps } from '@/core/store/batches';
import { parseTexts, type Stored } from '@/core/store/columns';
import type { Database } from '@/core/store/database';
import type { SqlDriver, SqlParams } from '@/core/store/sql-driver';
import { placeholders } from '@/core/store/statements';
import { GuideDraft } from './guide-draft';
import { deleteChannels, idsWithPrograms, programDeletionSteps, writeStreamGuide } from './guide-writes';
import type { GuideChannel, NewGuideChannel, NowNext, Program, StreamGuide } from './program';

const NEXT_HORIZON_MS = 12 * HOUR_MS;
const CHANNELS_PER_PRUNE = 25;

/** The programme guide, by guide channel id. */
export class EpgRepository {
  private draftCount = 0;

  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer = noYield,
  ) {}

  /** For a guide too large to fit in memory. */
  draftGuide(sourceId: string): GuideDraft {
    return new GuideDraft(this.database, this.slicer, sourceId, ++this.draftCount);
  }

  async replaceGuide(
    sourceId: string,
    channels: readonly NewGuideChannel[],
    programs: readonly Program[],
  ): Promise<void> {
    const draft = this.draftGuide(sourceId);
    try {
      await draft.add(channels, programs);
      await draft.publish();
    } finally {
      await draft.discard();
    }
  }

  replacePrograms(sourceId: string, programs: readonly Program[]): Promise<void> {
    return this.replaceGuide(sourceId, [], programs);
  }

  /**
   * Replaces these guide channels and their programmes, and leaves the rest of the source's guide alone. With
   * `keepsPast`, what ended before the new programmes begin stays, for replays.
   */
  upsertStreamGuides(
    sourceId: string,
    guides: readonly StreamGuide[],
    { keepsPast = false } = {},
  ): Promise<void> {
    const steps = guides.map((guide) => (driver: SqlDriver) => {
      const keptUntil = keepsPast ? guide.programs[0]?.start : 0;
      return writeStreamGuide(driver, sourceId, guide, keptUntil);
    });
    return writeInSteps(this.database, this.slicer, steps);
  }

  /** Deletes the guides that the source's panel gave stream by stream. */
  async removeStreamGuides(sourceId: string): Promise<void> {
    const rows = await this.database.driver.all<{ id: string }>(
      'SELECT id FROM epg_channels WHERE source_id = ? AND stream_key IS NOT NULL',
      [sourceId],
    );
    const ids = rows.map(({ id }) => id);
    await writeInSteps(this.database, this.slicer, [
      ...programDeletionSteps(sourceId, ids),
      ...stepsOver(ids, (driver, slice) => deleteChannels(driver, sourceId, slice)),
    ]);
  }

  /** Only those of enabled sources. */
  async guideChannels(): Promise<GuideChannel[]> {
    const rows = await this.database.driver.all<Stored<GuideChannel, never, 'displayNames'>>(
      `SELECT g.source_id AS sourceId, g.id, g.names_json AS displayNames, g.icon_url AS iconUrl,
         g.stream_key AS streamKey
       FROM epg_channels g JOIN sources s ON s.id = g.source_id AND s.enabled = 1`,
    );
    return rows.map((row) => ({ ...row, displayNames: parseTexts(row.displayNames) }));
  }

  /** Deletes the programmes that ended before `time` and returns how many. */
  async pruneBefore(time: number): Promise<number> {
    const { driver: reader } = this.database;
    if (!(await reader.get('SELECT 1 FROM programs WHERE stop < ? LIMIT 1', [time]))) return 0;

    // Channel by channel, in storage order: in time order, every commit would touch the whole table.
    let total = 0;
    const prune = async (driver: SqlDriver, ids: string[]) => {
      const sql = `DELETE FROM programs INDEXED BY programs_window
                   WHERE epg_channel_id IN (${placeholders(ids.length)}) AND stop < ?`;
      total += (await driver.run(sql, [...ids, time])).changes;
    };
    await writeInSteps(
      this.database,
      this.slicer,
      stepsOver(await idsWithPrograms(reader, this.slicer), prune, CHANNELS_PER_PRUNE),
    );
    return total;
  }

  /** Guide channels with nothing on in the next twelve hours are absent. */
  async nowNext(epgChannelIds: readonly string[], at: number): Promise<Map<string, NowNext>> {
    const programs = await this.select(
      epgChannelIds,
      `stop > ? AND start < ? AND NOT EXISTS (
         SELECT 1 FROM programs sooner
         WHERE sooner.epg_channel_id = p.epg_channel_id AND sooner.start > ? AND sooner.start < p.start)`,
      [at, at + NEXT_HORIZON_MS, at],
    );
    const lineups = new Map<string, NowNext>();
    for (const program of programs) {
      const lineup = lineups.get(program.epgChannelId) ?? { now: null, next: null };
      lineup[program.start <= at ? 'now' : 'next'] = program;
      lineups.set(program.epgChannelId, lineup);
    }
    return lineups;
  }

  /** The programmes that overlap [from, to), in start order. Guide channels without any are absent. */
  async window(epgChannelIds: readonly string[], from: number, to: number): Promise<Map<string, Program[]>> {
    const schedules = new Map<string, Program[]>();
    for (const program of await this.select(epgChannelIds, 'stop > ? AND start < ?', [from, to])) {
      const schedule = schedules.get(program.epgChannelId);
      if (schedule) schedule.push(program);
      else schedules.set(program.epgChannelId, [program]);
    }
    return schedules;
  }

  async schedule(epgChannelId: string, from: number, to: number): Promise<Program[]> {
    return (await this.window([epgChannelId], from, to)).get(epgChannelId) ?? [];
  }

  /** Those of the guide channels that have a programme ending after `time`. */
  async withProgramsAfter(epgChannelIds: readonly string[], time: number): Promise<Set<string>> {
    const rows = await selectByIds<{ id: string }>(
      this.database.driver,
      epgChannelIds,
      (marks) =>
        `SELECT DISTINCT epg_channel_id AS id FROM programs WHERE epg_channel_id IN (${marks}) AND stop > ?`,
      [time],
    );
    return new Set(rows.map(({ id }) => id));
  }

  /** The programmes of one source, or of all. */
  async count(sourceId?: string): Promise<number> {
    const row = await this.database.driver.get<{ count: number }>(
      `SELECT COUNT(*) AS count FROM programs ${sourceId === undefined ? '' : 'WHERE source_id = ?'}`,
      sourceId === undefined ? [] : [sourceId],
    );
    return row?.count ?? 0;
  }

  private select(epgChannelIds: readonly string[], when: string, params: SqlParams): Promise<Program[]> {
    return selectByIds<Program>(
      this.database.driver,
      epgChannelIds,
      (marks) => `
        SELECT epg_channel_id AS epgChannelId, start, stop AS "end", title, description, category
        FROM programs p INDEXED BY programs_window
        WHERE epg_channel_id IN (${marks}) AND ${when} ORDER BY epg_channel_id, start`,
      params,
    );
  }
}
