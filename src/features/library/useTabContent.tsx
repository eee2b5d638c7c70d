/*
 * Turns the chosen tab and the library's data into the props of one list. Each tab's data becomes
 * cells tagged with a type, `layout` sets the columns and gap for them, and `renderItem` picks the
 * component by that tag. For the two poster shelves, the chosen kind filters the posters before
 * they become cells. That choice is returned beside the list, for the chips in the header.
 */
import { type ReactElement, type ReactNode, useState } from 'react';
import type { DecoratedChannel } from '@/core/library';
import type { ContinueWatchingItem, Poster } from '@/core/vod';
import { ChannelCard, openChannelSheet } from '@/features/channels';
import { POSTER_GRID_GAP, PosterCard, ResumeCards, usePosterColumns } from '@/features/posters';
import { useApp, useNow } from '@/state';
import { type GridScreenProps, rhythm, useGridColumns } from '@/ui';
import { ClearHistory } from './ClearHistory';
import { HistoryItem } from './HistoryItem';
import { type HistoryRow, mergeHistory } from './history';
import type { LibraryData } from './library-data';
import type { LibraryTab } from './library-tabs';
import { filterShelf, type KindChip, type ShelfKind, shelfKinds } from './shelf';

/**
 * The `type` decides how a cell is drawn, what its key starts with and which cells the list may
 * recycle for one another.
 */
type Cell = { id: string } & (
  | { type: 'resume'; items: readonly ContinueWatchingItem[] }
  | { type: 'poster'; poster: Poster }
  | { type: 'channel'; channel: DecoratedChannel }
  | { type: 'history'; row: HistoryRow }
);

type Layout = Pick<GridScreenProps<Cell>, 'data' | 'columns' | 'gap' | 'flush'> & { footer?: ReactElement };

export type ShelfChoice = { kinds: KindChip[]; kind: ShelfKind; choose: (kind: ShelfKind) => void };

const LINES = { columns: 1, gap: 0, flush: true };

/** What the library's one list holds under a tab. */
export function useTabContent(tab: LibraryTab, data: LibraryData | undefined) {
  const { playChannel } = useApp();
  const now = useNow();
  const posterColumns = usePosterColumns().cols;
  const channelColumns = useGridColumns();
  // Only these two tabs have a shelf of posters. The others pass an empty one, so they get no
  // chips of kinds.
  const posters = (tab === 'favorites' || tab === 'watch') && data ? data[tab] : [];
  const shelf = useShelfChoice(tab, posters);

  function layout(): Layout {
    if (!data) return { ...LINES, data: [] };
    switch (tab) {
      case 'resume':
        // All the items go into one cell, as `ResumeCards` draws them together. With nothing to
        // resume there must be no cell at all, or the list wouldn't count as empty.
        return { ...LINES, data: data.resume.length > 0 ? [{ type: tab, id: tab, items: data.resume }] : [] };
      case 'favorites':
      case 'watch':
        return {
          columns: posterColumns,
          gap: POSTER_GRID_GAP,
          data: filterShelf(posters, shelf.kind).map(posterCell),
        };
      case 'channels':
        return { columns: channelColumns, gap: rhythm.railGap, data: data.channels.map(channelCell) };
      case 'history': {
        const cells = mergeHistory(data.history, data.vodHistory).map(historyCell);
        // An empty history gets no button to clear it.
        return { ...LINES, data: cells, footer: cells.length > 0 ? <ClearHistory /> : undefined };
      }
    }
  }

  function renderItem({ item, width }: { item: Cell; width: number }): ReactNode {
    switch (item.type) {
      case 'resume':
        return <ResumeCards items={item.items} />;
      case 'poster':
        return <PosterCard item={item.poster} width={width} />;
      case 'channel':
        // The whole list of favourite channels goes along with the one to play.
        return (
          <ChannelCard
            channel={item.channel}
            now={now}
            onPress={() => playChannel(item.channel, data?.channels)}
            onLongPress={() => openChannelSheet(item.channel.id)}
          />
        );
      case 'history': {
        // The channels of the history without films and series, built only when a row is played.
        const zapList = () => data?.history.map(({ channel }) => channel);
        return <HistoryItem row={item.row} now={now} onPlay={(channel) => playChannel(channel, zapList())} />;
      }
    }
  }

  const list: GridScreenProps<Cell> = {
    ...layout(),
    renderItem,
    // The type keeps a channel and a poster with the same id from sharing a key.
    keyExtractor: ({ type, id }) => `${type}:${id}`,
    getItemType: ({ type }) => type,
  };
  return { list, shelf };
}

/** Each shelf opens on everything, and returns to that when it no longer holds both kinds. */
function useShelfChoice(tab: LibraryTab, posters: readonly Poster[]): ShelfChoice {
  // The tab is stored with the kind, so that a choice made on one shelf doesn't carry over to
  // another.
  const [chosen, setChosen] = useState<{ tab: LibraryTab; kind: ShelfKind }>({ tab, kind: 'all' });
  // Done while rendering, so that React starts again with the new state before it draws the
  // children. Coming back to a shelf therefore opens it on 'all' again.
  if (chosen.tab !== tab) setChosen({ tab, kind: 'all' });
  const kinds = shelfKinds(posters);
  // If 'series' is chosen and the last series leaves the shelf, the chips go away. Falling back to
  // 'all' shows the films that remain, where the old choice would leave an empty list and no chip
  // to undo it.
  return { kinds, kind: kinds.length > 0 ? chosen.kind : 'all', choose: (kind) => setChosen({ tab, kind }) };
}

function posterCell(poster: Poster): Cell {
  return { type: 'poster', id: poster.id, poster };
}

function channelCell(channel: DecoratedChannel): Cell {
  return { type: 'channel', id: channel.id, channel };
}

function historyCell(row: HistoryRow): Cell {
  const { id } = row.kind === 'channel' ? row.channel : row.poster;
  // The time is part of the id so that two rows for the same channel or poster get different keys.
  return { type: 'history', id: `${id}@${row.watchedAt}`, row };
}
