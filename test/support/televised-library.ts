import { fold, HOUR_MS } from '@/core/base';
import type { ChannelRow, Program, Store } from '@/core/store';
import { channelRow, entryRow, newSource, program } from './store-rows';

type ShownProgram = Partial<Program> & Pick<Program, 'title' | 'start'>;

/** Its name is also its id and its guide's; its one variant is "a:" and the name. */
export type TelevisedChannel = Partial<ChannelRow> & {
  name: string;
  archiveDays?: number;
  shows?: ShownProgram[];
};

/** French channels of the source "a", the most popular first. A programme lasts two hours unless it says. */
export async function storeTelevisedChannels(
  store: Store,
  channels: readonly TelevisedChannel[],
): Promise<void> {
  await store.sources.insert(newSource('a'));
  await store.library.syncEntries(
    'a',
    channels.map(({ name, archiveDays }) => entryRow(name, { archiveDays })),
    0,
  );
  await store.library.applyChannels(
    channels.map(({ archiveDays, shows, ...row }, popularity) =>
      channelRow(row.name, { popularity, searchText: fold(row.name), ...row }),
    ),
    [],
    0,
  );
  const guided = channels.filter(({ shows }) => shows);
  await store.library.setEpgLinks(
    guided.map(({ name }) => ({ channelId: name, epgChannelId: name, method: 'name' })),
  );
  await store.epg.replacePrograms(
    'a',
    guided.flatMap(({ name, shows = [] }) =>
      shows.map((shown) => program(name, shown.start, shown.start + 2 * HOUR_MS, shown)),
    ),
  );
}
