/*
 * Builds a map from category ids to names and looks up the group of a list item in it. Ids are
 * compared as trimmed texts on both sides, so 7, "7" and " 7" meet.
 */
import { isRecord } from '@/core/base';
import { type AnswerObject, textOf } from './answer-values';

/** Category names by id. */
export type CategoryMap = ReadonlyMap<string, string>;

export function categoryMapOf(items: readonly unknown[]): CategoryMap {
  const names = new Map<string, string>();
  for (const item of items.filter(isRecord)) {
    const id = textOf(item.category_id);
    const name = textOf(item.category_name);
    // When an id comes twice, the later name wins.
    if (id !== null && name !== null) names.set(id, name);
  }
  return names;
}

/** The name of the item's first category that the map knows. */
export function groupOf({ category_id, category_ids }: AnswerObject, categories: CategoryMap): string | null {
  // `category_id` may be one id or a list; `category_ids` is consulted when none of those has a
  // name in the map.
  const main = firstName(Array.isArray(category_id) ? category_id : [category_id], categories);
  return main ?? (Array.isArray(category_ids) ? firstName(category_ids, categories) : null);
}

function firstName(ids: readonly unknown[], categories: CategoryMap): string | null {
  for (const id of ids) {
    const name = categories.get(textOf(id) ?? '');
    if (name !== undefined) return name;
  }
  return null;
}
