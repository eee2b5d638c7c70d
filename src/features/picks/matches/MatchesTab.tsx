/*
 * Shows the matches that can still be predicted, grouped by day, then the room's own matches with
 * the entries that the board holds for them. The first list goes through pickableMatches and
 * groupMatchesByDay, while the second is taken from the board in its order. Both grids use one
 * computed cell width. Cards to predict are drawn only once they come into view, and what they
 * save goes up through onSave.
 */
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { type PicksBoard, pickableMatches } from '@/core/picks';
import { Group, panel } from '@/features/picks/Group';
import {
  rhythm,
  T,
  useContentWidth,
  useGridColumns,
  useInViewport,
  useScreenLayout,
  type ViewHandle,
} from '@/ui';
import { groupMatchesByDay, jokerElsewhereOf } from './match-days';
import { PickCard, type SavePick } from './PickCard';
import { RoomMatchCard } from './RoomMatchCard';

const MIN_CARD_WIDTH = 320;
/**
 * Height of the placeholder that stands in for a card not drawn yet. It has to stay close to the
 * real card's height, or the page shifts as cards appear.
 */
const PICK_CARD_HEIGHT = 396;

type MatchesTabProps = {
  board: PicksBoard;
  /**
   * Undefined means still loading and an empty list means no match: both give no groups, but the
   * text shown differs.
   */
  today: LiveMatch[] | undefined;
  now: number;
  focusId: string | null;
  onSave: SavePick;
};

export function MatchesTab({ board, today, now, focusId, onSave }: MatchesTabProps) {
  const cellWidth = useCellWidth();
  const groups = groupMatchesByDay(pickableMatches(today ?? [], now), now, focusId);
  // Gives the entries of all players for one match. PickCard then needs only the player's own,
  // found by ref, while RoomMatchCard takes the whole list.
  const entriesOf = (matchId: string) => board.entries.filter(({ match }) => match === matchId);

  return (
    <>
      <Group title="À pronostiquer" hint="Les pronostics se ferment au coup d’envoi.">
        {groups.length === 0 && (
          <T muted>
            {today
              ? 'Aucun match à venir pour le moment. Les rencontres de la semaine apparaissent ici dès que les scores sont publiés.'
              : 'Chargement des matchs…'}
          </T>
        )}
      </Group>
      {groups.map(({ title, matches }) => (
        <Group key={title} title={title}>
          <View style={styles.grid}>
            {matches.map((match) => (
              <OnceInSight key={match.id} width={cellWidth}>
                <PickCard
                  match={match}
                  now={now}
                  saved={entriesOf(match.id).find(({ ref }) => ref === board.me.ref)}
                  jokerElsewhere={jokerElsewhereOf(board, match)}
                  onSave={onSave}
                />
              </OnceInSight>
            ))}
          </View>
        </Group>
      ))}
      {board.matches.length > 0 && (
        <Group title="Dans le salon">
          <View style={styles.grid}>
            {board.matches.map((match) => (
              <View key={match.id} style={{ width: cellWidth }}>
                <RoomMatchCard
                  match={match}
                  now={now}
                  entries={entriesOf(match.id)}
                  players={board.players}
                  meRef={board.me.ref}
                />
              </View>
            ))}
          </View>
        </Group>
      )}
    </>
  );
}

function useCellWidth(): number {
  const columns = useGridColumns(MIN_CARD_WIDTH, rhythm.railGap);
  const rowWidth = useContentWidth() - 2 * useScreenLayout().pad;
  // The gaps lie between columns, so there is one fewer than the columns. With a row of 1000, 3
  // columns and a gap of 20, this gives (1000 - 40) / 3 = 320. Rounding down keeps the sum within
  // the row; a fraction too much would wrap the last card.
  return Math.floor((rowWidth - (columns - 1) * rhythm.railGap) / columns);
}

/** A week can hold 150 cards. Once rendered, a card stays, so that a score being entered isn't lost. */
function OnceInSight({ width, children }: { width: number; children: ReactNode }) {
  // The wrapper is there from the start with its final width, so the grid keeps its columns and
  // only the content changes when the card is drawn.
  const ref = useRef<ViewHandle>(null);
  const { inView, onLayout } = useInViewport(ref, true);
  return (
    <View ref={ref} onLayout={onLayout} style={[{ width }, !inView && styles.waiting]}>
      {inView && children}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: rhythm.railGap },
  waiting: { ...panel, height: PICK_CARD_HEIGHT },
});
