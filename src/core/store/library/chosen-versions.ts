import { startsWith } from '@/core/store/conditions';
import { isSameItem, type Move } from '@/core/store/moves/moved-items';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';
import { variantId } from './entry';

type Version = Move['from'] & { id: string };

/** In place of an entry's key, before the name of a version that has yet to be found again. */
const NAME_PREFIX = 'name:';

/**
 * A version that the user chose for a channel stays the chosen one. Where its address is gone, or another channel's by
 * now, it goes by its name until `findChosenVersions` finds it again.
 */
export async function keepChosenVersions(
  driver: SqlDriver,
  sourceId: string,
  moves: readonly { from: Version; to: Version | undefined }[],
): Promise<void> {
  const newIds = moves
    .filter(({ from }) => from.canonicalKey.startsWith('ch:'))
    .map(({ from, to }) => [
      from.id,
      to && isSameItem(from, to) ? to.id : variantId(sourceId, NAME_PREFIX + from.rawName),
    ]);
  if (newIds.length === 0) return;
  await driver.run(
    'UPDATE variant_overrides SET variant_id = moved.value FROM json_each(?) moved WHERE variant_id = moved.key',
    [JSON.stringify(Object.fromEntries(newIds))],
  );
}

/** The names of the source's chosen versions, by id. */
export async function namesOfChosen(reader: SqlReader, sourceId: string): Promise<Map<string, string>> {
  const isOwn = startsWith('variant_id', variantId(sourceId, ''));
  const chosen = await reader.all<{ id: string; name: string }>(
    `SELECT variant_id AS id, raw_name AS name FROM variant_overrides JOIN entries ON entries.id = variant_id
     WHERE ${isOwn.sql}`,
    isOwn.params,
  );
  return new Map(chosen.map(({ id, name }) => [id, name]));
}

/**
 * Once a panel has numbered its streams anew, "TF1 HD" may have the number that "TF1 FHD" had. To be called once the
 * source's whole list is written, with the `formerNames` of its chosen versions.
 */
export async function followRenumbered(
  driver: SqlDriver,
  sourceId: string,
  formerNames: ReadonlyMap<string, string>,
): Promise<void> {
  await driver.run(
    `UPDATE variant_overrides SET variant_id = namesake.id
     FROM json_each(?) former
     CROSS JOIN entries listed ON listed.id = former.key AND listed.raw_name <> former.value
     CROSS JOIN entries namesake ON namesake.canonical_key = listed.canonical_key
       AND +namesake.source_id = ? AND namesake.raw_name = former.value
     WHERE variant_id = former.key`,
    [JSON.stringify(Object.fromEntries(formerNames)), sourceId],
  );
}

/** Finds those that go by their name, whatever their source. To be called once their channels are built. */
export async function findChosenVersions(driver: SqlDriver): Promise<void> {
  const prefix = variantId('', NAME_PREFIX);
  await driver.run(
    `UPDATE variant_overrides SET variant_id = COALESCE((
       SELECT entries.id FROM channels JOIN entries USING (canonical_key)
       WHERE channels.id = channel_id AND variant_id = source_id || '${prefix}' || raw_name
     ), variant_id) WHERE instr(variant_id, '${prefix}') > 0`,
  );
}
