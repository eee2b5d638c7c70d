/*
 * Draws the full list of nearby events, with a header that changes between a place picker and the
 * category chips. The status from useEvents and the local isPicking flag together decide both the
 * header and the rows, so the two must be kept in step. Ready results are filtered by the chosen
 * chip, grouped against a clock that ticks by the minute, and turned into grid rows for one
 * scrolling list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MINUTE_MS } from '@/core/base';
import {
  blockRow,
  type CardGrid,
  CardList,
  cardRows,
  FeedHead,
  groupRows,
  type ListRow,
  noteRow,
  placeholderRows,
  TabChips,
  useCardGrid,
  useRefreshWave,
} from '@/features/news';
import { emptyEmoji, useSeasonMoment } from '@/features/seasons';
import { useIsCovered, useNow } from '@/state';
import { Button, StateBlock, space, T, useBackPress, useScreenLayout } from '@/ui';
import { EVENT_CARD, EventCard } from './EventCard';
import { EVENT_CHIPS, EVENTS_ATTRIBUTION, EVENTS_TITLE, type EventChipId, eventsSummary } from './event-copy';
import { type EventGroup, eventGroups } from './event-groups';
import { PlacePicker } from './PlacePicker';
import { useEvents } from './useEvents';

export function Evenements() {
  const { state, refreshing, refresh } = useEvents();
  const { pad } = useScreenLayout();
  const grid = useCardGrid(EVENT_CARD.width, EVENT_CARD.maxWidth);
  const now = useNow(MINUTE_MS);
  // Held here and not in the header's chips, which are removed while the picker is open: the
  // chosen category is still there when they return.
  const [chip, setChip] = useState<EventChipId>('all');
  // True when the user has asked to change city. Without a place the picker shows whatever this
  // flag says, so the back handler, which depends on the flag, doesn't step in there. That handler
  // calls useIsCovered on the left of its test so that the hook runs on every render.
  const [isPicking, setPicking] = useState(false);
  // Undefined in every state but ready, which lets the header hide its summary, refresh button and
  // chips with one test.
  const result = state.status === 'ready' ? state.result : undefined;
  useRefreshWave(refreshing);
  // A new radius leaves the picker open, and the list must not be out of reach until a city is chosen again.
  useBackPress(!useIsCovered() && isPicking, () => setPicking(false));

  // Loading and failure come first and fill the list with placeholders or a retry block. What
  // remains is a ready result, or no place at all. The rows are empty without a place or while the
  // picker is open, which leaves the header's picker alone on the page.
  function rows(): ListRow[] {
    if (state.status === 'loading') return placeholderRows(grid, EVENT_CARD.height);
    if (state.status === 'unavailable') return [blockRow('unavailable', <Unavailable onRetry={refresh} />)];
    return result && !isPicking ? eventRows(eventGroups(result.ranked, chip, now), grid, now) : [];
  }

  // The picker and the chips exclude each other: the picker needs a missing place or isPicking,
  // the chips a result without isPicking. Choosing a city clears the flag and so brings the chips
  // back.
  const header = (
    <>
      <FeedHead
        isTitleLong
        title={EVENTS_TITLE}
        sub={result && eventsSummary(result)}
        refresh={result && { label: 'Actualiser les évènements', onPress: refresh }}
      />
      {(state.status === 'no-place' || isPicking) && (
        <View style={[styles.picking, { marginHorizontal: pad }]}>
          <T>
            Où êtes-vous ? Ivro cherche les concerts, le catch, l’humour, les festivals et les grands matchs
            autour de cette ville.
          </T>
          <PlacePicker onChosen={() => setPicking(false)} />
        </View>
      )}
      {result && !isPicking && (
        <>
          <Button
            small
            variant="text"
            icon="compass"
            label="Changer de ville"
            hitSlop={8}
            onPress={() => setPicking(true)}
            style={[styles.change, { marginLeft: pad - 5 }]}
          />
          <TabChips tabs={EVENT_CHIPS} selected={chip} onSelect={setChip} />
        </>
      )}
    </>
  );

  // Pulling the list down runs the same refresh as the header button and the retry block.
  return <CardList header={header} rows={rows()} refreshing={refreshing} onPull={refresh} />;
}

/**
 * Each group becomes its title followed by its cards, laid out over the columns of the grid, and
 * the groups are joined into one flat list of rows.
 */
function eventRows(groups: readonly EventGroup[], grid: CardGrid, now: number): ListRow[] {
  const rows = groups.flatMap(({ title, items }) =>
    groupRows(
      title,
      cardRows(grid, {
        type: 'event',
        items,
        // The id, not the position, identifies a card, so it keeps its identity when the chip or
        // the clock changes the order.
        keyOf: ({ event }) => event.id,
        render: (item) => <EventCard item={item} now={now} />,
      }),
    ),
  );
  // The sources are credited last in both cases, even under the empty message. That message is
  // chosen by the number of rows, after the chip has been applied, so it can appear for one
  // category while others have events.
  return [...(rows.length > 0 ? rows : [blockRow('empty', <NothingPlanned />)]), noteRow(EVENTS_ATTRIBUTION)];
}

/**
 * The emoji follows the current season, or gets null when there is none.
 */
function NothingPlanned() {
  const theme = useSeasonMoment()?.theme ?? null;
  return (
    <StateBlock
      icon="compass"
      title="Rien de prévu ici pour l’instant"
      emoji={emptyEmoji('noEvents', theme)}
      text="Aucun évènement de ce genre dans ce rayon. Essayez un rayon plus large ou une autre catégorie."
    />
  );
}

function Unavailable({ onRetry }: { onRetry(): void }) {
  return (
    <StateBlock
      icon="wifioff"
      title="Les agendas ne répondent pas"
      text="Ivro n’arrive pas à joindre son service d’évènements. Vérifiez la connexion, ou l’adresse du service dans Réglages › Intelligence."
      actions={<Button variant="line" label="Réessayer" onPress={onRetry} />}
    />
  );
}

const styles = StyleSheet.create({
  picking: { gap: space.s4, maxWidth: 560 },
  change: { alignSelf: 'flex-start', marginTop: -space.s2, marginBottom: 10 },
});
