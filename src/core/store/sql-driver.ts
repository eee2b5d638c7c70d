export type SqlValue = string | number | null | Uint8Array;
export type SqlParams = readonly SqlValue[];
type SqlRow = Record<string, SqlValue>;

export const AUTO_CHECKPOINT = 'PRAGMA wal_autocheckpoint = 250;';

/**
 * For a file without pages, before its write-ahead log is on: on any other, this writes, which a full phone refuses.
 * Pages four times the usual size nearly halve the time of an import's commits. The file can shrink after a removal.
 */
export const NEW_FILE_PRAGMAS = `
  PRAGMA page_size = 16384;
  PRAGMA auto_vacuum = INCREMENTAL;`;

/**
 * For a writing connection with a write-ahead log, which is checkpointed every 4 MB as usual. A larger cache makes no
 * import faster. Only checkpoints wait for the disk: a killed app loses nothing, a phone that loses its power at most
 * its last writes, and the file stays whole.
 */
export const WAL_WRITER_PRAGMAS = `
  PRAGMA journal_mode = WAL;
  PRAGMA synchronous = NORMAL;
  PRAGMA foreign_keys = ON;
  ${AUTO_CHECKPOINT}
  PRAGMA cache_size = -24576;`;

export interface SqlReader {
  all<Row = SqlRow>(sql: string, params?: SqlParams): Promise<Row[]>;
  /** The first row, or undefined (never null) when there is none. */
  get<Row = SqlRow>(sql: string, params?: SqlParams): Promise<Row | undefined>;
}

/** A connection to the SQLite database, as the host provides it. */
export interface SqlDriver extends SqlReader {
  /** Runs one or more statements without parameters. */
  exec(sql: string): Promise<void>;
  run(sql: string, params?: SqlParams): Promise<{ changes: number }>;
  /** Closes the reader too. */
  close(): Promise<void>;
  /** A second connection, where the host can open one: it sees committed rows only. */
  readonly reader?: SqlReader;
  /** SQLite runs on another thread: each statement and each bound value has to be carried over to it. */
  readonly isBridged?: boolean;
}

/** Opening failed because another copy of the app holds the database: in a browser, another tab. */
export class DatabaseInUseError extends Error {}
