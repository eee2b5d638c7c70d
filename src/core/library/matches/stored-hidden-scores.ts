import { textsOf } from '@/core/base';
import { HIDDEN_SCORES_KEY, withScoreHidden } from '@/core/catalogue';
import type { KeyValueRepository } from '@/core/store';

/** Check the list with `isScoreHidden`: a match's key can change while it is available for replay. */
export async function readHiddenScores(kv: KeyValueRepository): Promise<string[]> {
  return textsOf(await kv.get(HIDDEN_SCORES_KEY));
}

/** Returns the list as it is now stored. */
export function saveScoreHidden(kv: KeyValueRepository, key: string, hidden: boolean): Promise<string[]> {
  return kv.update(HIDDEN_SCORES_KEY, (stored) => withScoreHidden(textsOf(stored), key, hidden));
}
