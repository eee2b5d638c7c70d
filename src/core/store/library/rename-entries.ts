import { stepsOver, type WriteStep } from '@/core/store/batches';
import { noteMoves } from '@/core/store/moves/moved-items';
import { insertMany } from '@/core/store/statements';
import type { EntryRename } from './entry';

export function renameSteps(renames: readonly EntryRename[]): WriteStep[] {
  return stepsOver(renames, async (driver, slice) => {
    await insertMany(
      driver,
      'UPDATE entries SET display_name = renamed.column2, canonical_key = renamed.column3 FROM (',
      3,
      slice.map(({ id, displayName, canonicalKey }) => [id, displayName, canonicalKey]),
      ') renamed WHERE entries.id = renamed.column1',
    );
    const moves = slice.map(({ rawName, formerKey, canonicalKey }) => ({
      from: { rawName, canonicalKey: formerKey },
      to: { rawName, canonicalKey },
    }));
    await noteMoves(driver, moves);
  });
}
