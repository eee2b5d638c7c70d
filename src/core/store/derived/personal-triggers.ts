/*
 * Builds the triggers that renew the `personal` stamp: three for each listed table, and three on
 * `kv` that fire for the listed keys alone, as that table holds other rows too.
 */
import { WATCHLIST_KEY } from '@/core/store/moves/hand-over';
import { restamp } from './stamps';

const TABLES = ['favorites', 'watch_history', 'playback_progress', 'interests'];
const KEYS = [WATCHLIST_KEY, 'preferences', 'history.cleared_at'];

/** The stamp of what the user's devices share follows every change of it. */
export function personalTriggers(): Record<string, string> {
  const body = `BEGIN ${restamp('personal')} END`;
  // The array turns into text joined by commas, giving `NEW.key IN ('…','…','…')`. Keys are not
  // escaped, so none may contain a quote.
  const isShared = (row: string) => `${row}.key IN (${KEYS.map((key) => `'${key}'`)})`;
  const ofTables = TABLES.flatMap((table) => [
    [`${table}_added`, `AFTER INSERT ON ${table} ${body}`],
    [`${table}_changed`, `AFTER UPDATE ON ${table} ${body}`],
    [`${table}_removed`, `AFTER DELETE ON ${table} ${body}`],
  ]);
  return {
    ...Object.fromEntries(ofTables),
    personal_key_added: `AFTER INSERT ON kv WHEN ${isShared('NEW')} ${body}`,
    personal_key_changed: `AFTER UPDATE ON kv WHEN ${isShared('NEW')} ${body}`,
    personal_key_removed: `AFTER DELETE ON kv WHEN ${isShared('OLD')} ${body}`,
  };
}
