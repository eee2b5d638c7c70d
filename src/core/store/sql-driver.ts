export type SqlValue = string | number | null | Uint8Array;
export type SqlParams = readonly SqlValue[];
export type SqlRow = Record<string, SqlValue>;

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
}
