import type { SqlDriver } from '@/core/store';

/** Opens or creates the database, with foreign keys on. After a failure it can be called again. */
export type OpenDeviceSqlite = (name: string) => Promise<SqlDriver>;
