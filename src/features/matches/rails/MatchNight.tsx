/*
 * Lays out two rails, one for the events still to come or under way and one for the replays. Both
 * get the same `now`, read once here, so that their cards agree on the time. Each rail drops the
 * entries its card couldn't draw before handing over the data.
 */
import type { MatchNightEvent, ReplayMatch } from '@/core/library';
import { usePredictionsEnabled } from '@/features/matches/polling/sports-pollers';
import { useNow } from '@/state';
import { RailSection } from '@/ui';
import { EventCard } from './EventCard';
import { ReplayCard } from './ReplayCard';
import { RiskNotice } from './RiskNotice';
import { useHiddenScores } from './useHiddenScores';

/**
 * Passed to both rails as `itemWidth`, so that their cards are equally wide.
 */
const CARD_WIDTH = 280;

type MatchNightProps = { events: readonly MatchNightEvent[]; replays?: readonly ReplayMatch[] };

/** The matches that the user's channels show, then those still in their archive. */
export function MatchNight({ events, replays = [] }: MatchNightProps) {
  const now = useNow();
  return (
    <>
      <Tonight events={events} now={now} />
      <ReplayMatches events={replays} now={now} />
    </>
  );
}

// Rails recycle their cells. In both rails, the card's own key keeps one match's score and sheet from showing
// on another.

function Tonight({ events, now }: { events: readonly MatchNightEvent[]; now: number }) {
  const showPredictions = usePredictionsEnabled();
  // `EventCard` draws nothing without a channel, which would leave an empty cell in the rail. An
  // event goes as soon as `now` reaches its `end`: one ending at 1000 is shown at 999 and gone at
  // 1000.
  const shown = events.filter(({ channels, end }) => channels.length > 0 && now < end);
  // The cards are told not to show the notice themselves, so it stands once below the rail, and
  // only when there are cards above it.
  return (
    <>
      <RailSection
        title="Ce soir, le sport"
        why="chaque match une seule fois, d’après le guide TV"
        data={shown}
        keyExtractor={({ key }) => key}
        itemWidth={CARD_WIDTH}
        renderItem={({ item }) => <EventCard key={item.key} event={item} now={now} />}
      />
      {showPredictions && shown.length > 0 && <RiskNotice />}
    </>
  );
}

function ReplayMatches({ events, now }: { events: readonly ReplayMatch[]; now: number }) {
  // The choices are held by the rail under each replay's key, not in the cards, whose state is
  // lost when a cell is given another key.
  const { isHidden, setHidden } = useHiddenScores();
  return (
    <RailSection
      title="Revoir le match"
      why="depuis le coup d’envoi, dans l’archive de votre fournisseur"
      data={events.filter(({ airings }) => airings.length > 0)}
      keyExtractor={({ key }) => key}
      itemWidth={CARD_WIDTH}
      renderItem={({ item }) => (
        <ReplayCard
          key={item.key}
          event={item}
          now={now}
          scoreHidden={isHidden(item.key)}
          onHideScore={(hidden) => setHidden(item.key, hidden)}
        />
      )}
    />
  );
}
