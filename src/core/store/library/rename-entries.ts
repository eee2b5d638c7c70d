/*
 * Turns renames into write steps, slice by slice: each sets the new display name and canonical key
 * of its entries, then passes the key changes to `noteMoves` through the same driver.
 */
import { stepsOver, type WriteStep } from '@/core/store/batches';
import { noteMoves } from '@/core/store/moves/moved-items';
import { insertMany } from '@/core/store/statements';
import type { EntryRename } from './entry';

/** An entry that a refresh has changed since it was read stays as the refresh left it. */
export function renameSteps(renames: readonly EntryRename[]): WriteStep[] {
  return stepsOver(renames, async (driver, slice) => {
    // Five values a row, numbered column1 to column5 in order, so the list below and the SQL must
    // change together.
    await insertMany(
      driver,
      'UPDATE entries SET display_name = renamed.column2, canonical_key = renamed.column3 FROM (',
      5,
      slice.map((rename) => [
        rename.id,
        rename.displayName,
        rename.canonicalKey,
        rename.rawName,
        rename.formerKey,
      ]),
      `) renamed WHERE entries.id = renamed.column1 AND entries.raw_name = renamed.column4
         AND entries.canonical_key = renamed.column5`,
    );
    const moves = slice.map(({ rawName, formerKey, canonicalKey }) => ({
      from: { rawName, canonicalKey: formerKey },
      to: { rawName, canonicalKey },
    }));
    await noteMoves(driver, moves);
  });
}
