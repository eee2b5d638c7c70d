import type { LiveMatch } from '@/core/base';
import { linkReplayMatch, type ReplayMatch } from '@/core/library';
import { useScreenData } from '@/state';
import { useStable } from '@/ui';
import { useHiddenScores } from './useHiddenScores';

export type BoardReplay = { replay: ReplayMatch | null; isScoreHidden: boolean };

/** Finds the replay of a match from a scoreboard, and whether the user hides its score. */
export function useBoardReplays(): (match: LiveMatch) => BoardReplay {
  const { isHidden, hidesAny } = useHiddenScores();
  const { data, error } = useScreenData(({ library }) => library.replayMatches(), []);
  const replays = useStable(data);
  // Scores are hidden by their replay, so only the replays can tell which ones.
  const withholdsResults = hidesAny && !replays && !error;

  return (match) => {
    const replay = linkReplayMatch(match, replays ?? []);
    const isScoreHidden = replay ? isHidden(replay.key) : withholdsResults && match.status === 'finished';
    return { replay, isScoreHidden };
  };
}
