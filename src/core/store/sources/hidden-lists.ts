import { type Condition, startsWith } from '@/core/store/conditions';

export const HIDDEN_DEAD_PREFIX = 'hidden-dead:';

/** The key-value key of the channels the user hid as dead on one source. */
export function hiddenListKey(sourceId: string): string {
  return HIDDEN_DEAD_PREFIX + sourceId;
}

/** Only the text elements of lists count: a single NULL would make NOT IN reject every channel. */
export function isNotHidden(idColumn: string): Condition {
  const { sql, params } = startsWith('kv.key', HIDDEN_DEAD_PREFIX);
  return {
    sql: `${idColumn} NOT IN (
      SELECT hidden.value
      FROM kv, json_each(CASE WHEN json_valid(kv.value) THEN kv.value ELSE '[]' END) hidden
      WHERE ${sql} AND hidden.type = 'text' AND typeof(hidden.key) = 'integer')`,
    params,
  };
}
