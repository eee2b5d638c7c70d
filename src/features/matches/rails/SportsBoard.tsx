/*
 * Shows up to eight of the day's matches in a rail that polls for itself, starting from the list
 * its parent already has. Each card is completed by `replayOf`, which tells whether there is a
 * replay to start from the footer and whether the score must stay hidden.
 */
import type { LiveMatch } from '@/core/base';
import { isRunning } from '@/core/sports';
import { MatchCard } from '@/features/matches/card/MatchCard';
import { pickHandler } from '@/features/matches/pick-handler';
import { useBoard, usePredictionsEnabled } from '@/features/matches/polling/sports-pollers';
import { hasOddsToShow } from '@/features/matches/wording/probability';
import { followHandler, navigate, useNow } from '@/state';
import { plural, RailSection, SeeMore } from '@/ui';
import { ReplayFooter } from './ReplayFooter';
import { RiskNotice } from './RiskNotice';
import { useBoardReplays } from './useBoardReplays';

const BOARD_LIMIT = 8;
const CARD_WIDTH = 300;

/** The day's scores. `initial` is shown until the rail's own poll returns some. */
export function SportsBoard({ initial }: { initial: readonly LiveMatch[] }) {
  // The limit is part of the polling key, here `board:8:0`, so another limit would start a new
  // loop.
  const board = useBoard(BOARD_LIMIT);
  const replayOf = useBoardReplays();
  const showPredictions = usePredictionsEnabled();
  const now = useNow();

  // An empty board counts as no answer, so `initial` also comes back if a later poll returns no
  // match.
  const matches = board?.length ? board : initial;
  // Counted for the rail's subtitle only: with none running it names the day's matches instead.
  const running = matches.filter(({ status }) => isRunning(status)).length;

  // A match without a follow handler still reacts to a press, by opening the scores.
  function renderCard({ item: match }: { item: LiveMatch }) {
    const { replay, isScoreHidden } = replayOf(match);
    return (
      <MatchCard
        fill
        size="compact"
        match={match}
        now={now}
        showPredictions={showPredictions}
        riskNotice={false}
        hideScore={isScoreHidden}
        onPress={followHandler(match.id) ?? openScores}
        onPick={pickHandler(match, now)}
        footer={replay && <ReplayFooter replay={replay} />}
      />
    );
  }

  return (
    <>
      <RailSection
        title="Scores en direct"
        why={running > 0 ? plural(running, 'match en cours', 'matchs en cours') : 'les matchs du jour'}
        more={<SeeMore onPress={openScores} />}
        data={matches}
        keyExtractor={({ id }) => id}
        itemWidth={CARD_WIDTH}
        renderItem={renderCard}
      />
      {showPredictions && hasOddsToShow(matches) && <RiskNotice />}
    </>
  );
}

function openScores(): void {
  navigate('/scores');
}
