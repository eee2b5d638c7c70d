import { type Logger, noYield, silentLogger, type TimeSlicer } from '@/core/base';
import { Database } from './database';
import { migrateWithDerivedTables } from './derived/derived-tables';
import { DownloadsRepository } from './downloads/downloads-repository';
import { EpgRepository } from './guide/epg-repository';
import { DROP_GUIDE_DRAFTS } from './guide/guide-draft';
import { KeyValueRepository } from './key-value-repository';
import { LibraryRepository } from './library/library-repository';
import { FavoritesRepository } from './personal/favorites-repository';
import { HistoryRepository } from './personal/history-repository';
import { InterestsRepository } from './personal/interests-repository';
import { SeenRepository } from './personal/seen-repository';
import { VariantRepository } from './personal/variant-repository';
import { WatchLogRepository } from './personal/watch-log-repository';
import { WatchMonthsRepository } from './personal/watch-months-repository';
import { SourcesRepository } from './sources/sources-repository';
import type { SqlDriver } from './sql-driver';
import { TranslationsRepository } from './translations-repository';
import { ArrivalsRepository } from './vod/arrivals-repository';
import { VodRepository } from './vod/vod-repository';

export type Store = {
  database: Database;
  sources: SourcesRepository;
  library: LibraryRepository;
  vod: VodRepository;
  arrivals: ArrivalsRepository;
  epg: EpgRepository;
  favorites: FavoritesRepository;
  history: HistoryRepository;
  watchLog: WatchLogRepository;
  watchMonths: WatchMonthsRepository;
  variants: VariantRepository;
  kv: KeyValueRepository;
  interests: InterestsRepository;
  translations: TranslationsRepository;
  seen: SeenRepository;
  downloads: DownloadsRepository;
  /** False when the clean-up at start failed, as on a full phone: interrupted imports may still say "syncing". */
  isCleanedUp: boolean;
  /** Does not wait for queued writes. */
  close(): Promise<void>;
};

// With its statement journals on disk, an import takes much longer. The writer's cache is the host's choice.
const WRITER_TUNING = 'PRAGMA temp_store = MEMORY';
const READER_TUNING = 'PRAGMA cache_size = -24576';

/** The `slicer` yields to the event loop during long reads and writes. */
export async function openStore(
  driver: SqlDriver,
  slicer: TimeSlicer = noYield,
  logger: Logger = silentLogger,
): Promise<Store> {
  await driver.exec(WRITER_TUNING);
  await migrateWithDerivedTables(driver);
  // Not earlier: this reads the schema, and a statement that names an index fails while it goes by a former one.
  await driver.reader?.get(READER_TUNING);

  const database = new Database(driver);
  const sources = new SourcesRepository(database, slicer);
  return {
    database,
    isCleanedUp: await cleanUp(driver, sources, logger),
    sources,
    library: new LibraryRepository(database, slicer),
    vod: new VodRepository(database, slicer),
    arrivals: new ArrivalsRepository(database, slicer),
    epg: new EpgRepository(database, slicer),
    favorites: new FavoritesRepository(database),
    history: new HistoryRepository(database),
    watchLog: new WatchLogRepository(database),
    watchMonths: new WatchMonthsRepository(database),
    variants: new VariantRepository(database),
    kv: new KeyValueRepository(database),
    interests: new InterestsRepository(database),
    translations: new TranslationsRepository(database),
    seen: new SeenRepository(database),
    downloads: new DownloadsRepository(database),
    close: () => driver.close(),
  };
}

/** A full phone can't write this, yet its library can be read: what fails is left to the next start. */
async function cleanUp(driver: SqlDriver, sources: SourcesRepository, logger: Logger): Promise<boolean> {
  const steps = [() => driver.exec(DROP_GUIDE_DRAFTS), () => sources.settleInterrupted()];
  let isClean = true;
  for (const step of steps) {
    await step().catch((error: unknown) => {
      logger.warn('not_cleaned_up', { error });
      isClean = false;
    });
  }
  return isClean;
}
