/*
 * Renders ready-made rows in a grid screen with a header and pull-to-refresh. The rows bring their
 * own keys, types and rendering, so the list needs no knowledge of what they show.
 */
import type { ReactElement } from 'react';
import { RefreshControl } from 'react-native';
import { colors, GridScreen, useContentInsets } from '@/ui';
import type { ListRow } from './list-rows';
import { ownKeys } from './own-keys';

type CardListProps = { header: ReactElement; rows: readonly ListRow[]; refreshing: boolean; onPull(): void };

/** A page of cards under headings, refreshed by a pull. */
export function CardList({ header, rows, refreshing, onPull }: CardListProps) {
  // Moves the refresh spinner down by the top inset.
  const { top } = useContentInsets();
  // One column is enough, since a row lays out its own cards. A row without `cards`, such as a
  // heading, goes by its own key.
  return (
    <GridScreen
      data={rows}
      columns={1}
      gap={0}
      header={header}
      keyExtractor={ownKeys(rows, ({ key }) => key)}
      namesOf={({ key, cards = [key] }) => cards}
      getItemType={({ type }) => type}
      renderItem={({ item }) => item.render()}
      refreshControl={
        <RefreshControl
          refreshing={refreshing}
          onRefresh={onPull}
          progressViewOffset={top}
          colors={[colors.accent]}
          progressBackgroundColor={colors.raised}
        />
      }
    />
  );
}
