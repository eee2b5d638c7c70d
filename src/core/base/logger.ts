import { describeError } from './errors';
import { isCredentialKey, MASK, redactText } from './redaction';
import { type Clock, systemClock } from './time';

const LEVEL_RANK = { debug: 10, info: 20, warn: 30, error: 40 } as const;
const SECRET_FIELD = /secret|credential|authorization|cookie|^pin$/i;
// Also stops the recursion on a circular value.
const MAX_FIELD_DEPTH = 6;

export type LogLevel = keyof typeof LEVEL_RANK;
type LogFields = Record<string, unknown>;
export type LogRecord = { level: LogLevel; scope: string; event: string; fields: LogFields; at: number };
export type LogSink = (record: LogRecord) => void;
export type LoggerOptions = { scope?: string; minLevel?: LogLevel; now?: Clock };

export interface Logger {
  debug(event: string, fields?: LogFields): void;
  info(event: string, fields?: LogFields): void;
  warn(event: string, fields?: LogFields): void;
  error(event: string, fields?: LogFields): void;
  child(name: string): Logger;
}

export function createLogger(sink: LogSink, options: LoggerOptions = {}): Logger {
  const { scope = 'ivro', minLevel = 'info', now = systemClock } = options;
  const emitter =
    (level: LogLevel) =>
    (event: string, fields: LogFields = {}) => {
      if (LEVEL_RANK[level] < LEVEL_RANK[minLevel]) return;
      sink({ level, scope, event: redactText(event), fields: redactFields(fields, 0), at: now() });
    };
  return {
    debug: emitter('debug'),
    info: emitter('info'),
    warn: emitter('warn'),
    error: emitter('error'),
    child: (name) => createLogger(sink, { scope: `${scope}.${name}`, minLevel, now }),
  };
}

export const silentLogger: Logger = createLogger(() => {}, { minLevel: 'error' });

export function createMemorySink(capacity = 500): { sink: LogSink; records: () => LogRecord[] } {
  const held: LogRecord[] = [];
  return {
    sink: (record) => {
      held.push(record);
      if (held.length > capacity) held.shift();
    },
    records: () => [...held],
  };
}

function redactFields(fields: object, depth: number): LogFields {
  return Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      isCredentialKey(name) || SECRET_FIELD.test(name) ? MASK : redactValue(value, depth),
    ]),
  );
}

function redactValue(value: unknown, depth: number): unknown {
  if (typeof value === 'string') return redactText(value);
  if (typeof value !== 'object' || value === null) return value;
  if (value instanceof Error) return describeError(value);
  if (depth >= MAX_FIELD_DEPTH) return '…';
  if (Array.isArray(value)) return value.map((item) => redactValue(item, depth + 1));
  return redactFields(value, depth + 1);
}
