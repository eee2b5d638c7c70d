import type { LiveMatch } from '@/core/base';
import { isScoreHidden } from '@/core/catalogue';
import { type LinkableEvent, linkReplayMatch } from '@/core/library';

export type HiddenScoreSources = {
  hiddenKeys(): Promise<readonly string[]>;
  replays(): Promise<readonly (LinkableEvent & { key: string })[]>;
};

/** A check of whether the user hides the score of this match, to watch its replay. */
export function scoreHiddenFor({
  hiddenKeys,
  replays,
}: HiddenScoreSources): (match: LiveMatch) => Promise<boolean> {
  return async (match) => {
    const keys = await hiddenKeys();
    if (keys.length === 0) return false;
    // Only finished matches are linked to a replay, but the scoreboard can lag behind the guide.
    const replay = linkReplayMatch({ ...match, status: 'finished' }, await replays());
    return replay !== null && isScoreHidden(keys, replay.key);
  };
}
