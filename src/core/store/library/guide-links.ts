/*
 * Stores which guide channel each channel is linked to, in columns of the channel's own row, and
 * reads what is needed to work those links out. `setEpgLinks` takes the complete wanted list,
 * compares it with the stored links and writes only the differences, in one transaction.
 */
import { chunk, type TimeSlicer } from '@/core/base';
import { ROWS_PER_STEP, selectInPages } from '@/core/store/batches';
import { parseTexts, type Stored } from '@/core/store/columns';
import type { Database } from '@/core/store/database';
import type { SqlParams, SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { ChannelForEpg, EpgLink, StreamGuideLink } from './channel';

export function setEpgLinks(
  database: Database,
  slicer: TimeSlicer,
  links: readonly EpgLink[],
): Promise<void> {
  return database.transaction(async (driver) => {
    // Read inside the transaction, so the comparison holds for the rows about to be written.
    // Channels without a link have nothing to clear and needn't be read.
    const stored = await driver.all<EpgLink>(
      `SELECT id AS channelId, epg_channel_id AS epgChannelId, epg_match AS method
       FROM channels WHERE epg_channel_id IS NOT NULL`,
    );
    for (const changes of chunk(linkChanges(stored, links), ROWS_PER_STEP)) {
      // SQLite names the columns of a VALUES list column1 to column3, in the order of each change.
      // A link to a channel that doesn't exist matches no row and has no effect.
      await insertMany(
        driver,
        'UPDATE channels SET epg_channel_id = link.column2, epg_match = link.column3 FROM (',
        3,
        changes,
        ') link WHERE channels.id = link.column1',
      );
      await slicer.maybeYield();
    }
  });
}

export function streamGuideLinks(reader: SqlReader): Promise<StreamGuideLink[]> {
  // In SQLite, CROSS JOIN fixes the order of the joins: from the guide channels with a stream key,
  // through their enabled source and its entry, to the channel.
  return reader.all(
    `SELECT c.id AS channelId, g.id AS epgChannelId
     FROM epg_channels g
     CROSS JOIN sources s ON s.id = g.source_id AND s.enabled = 1
     CROSS JOIN entries e ON e.source_id = g.source_id AND e.entry_key = g.stream_key
     CROSS JOIN channels c ON c.canonical_key = e.canonical_key
     WHERE g.stream_key IS NOT NULL`,
  );
}

export function allChannelsForEpg(reader: SqlReader, slicer: TimeSlicer): Promise<ChannelForEpg[]> {
  return selectInPages(reader, slicer, {
    sql: `SELECT id, name, canonical_key AS canonicalKey, country, language, tvg_ids AS tvgIds
          FROM channels WHERE id > ? ORDER BY id`,
    cursorOf: (row: Stored<ChannelForEpg, never, 'tvgIds'>) => row.id,
    toItem: (row) => ({ ...row, tvgIds: parseTexts(row.tvgIds) }),
  });
}

/** The channel id, guide channel and method of each link to write; two nulls clear one. */
function linkChanges(stored: readonly EpgLink[], links: readonly EpgLink[]): SqlParams[] {
  // If a channel is listed twice, its last link wins.
  const toWrite = new Map(links.map((link) => [link.channelId, link]));
  const changes: SqlParams[] = [];
  for (const { channelId, epgChannelId, method } of stored) {
    const wanted = toWrite.get(channelId);
    if (!wanted) changes.push([channelId, null, null]);
    else if (wanted.epgChannelId === epgChannelId && wanted.method === method) toWrite.delete(channelId);
  }
  for (const link of toWrite.values()) changes.push([link.channelId, link.epgChannelId, link.method]);
  return changes;
}
