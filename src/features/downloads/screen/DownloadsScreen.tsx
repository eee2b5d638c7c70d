/*
 * Lays out the downloads page as a single-column list with a head, a footer and a block for when
 * nothing is listed. The screen holds the filter and hands the list nothing but item ids; each row
 * looks up its own card by id and sends its presses to the download actions. A title opened from a
 * row is noted on the way, which decides whether the filter survives the return.
 */
import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDownloadsSlice } from '@/features/downloads/useDownloads';
import { ALL_FILMS_ROUTE, useNow, useOnReturn } from '@/state';
import { Button, GridScreen, Skeleton, StateBlock, shape, T, TEXT_BUTTON_INSET } from '@/ui';
import { Column } from './Column';
import { cardFaceOf } from './card-face';
import { DownloadCard } from './DownloadCard';
import { DownloadsHead } from './DownloadsHead';
import { type FilterId, filterItems, sortItems } from './list-rules';
import { useDownloadActions } from './useDownloadActions';

/** The list follows only the order of the downloads; each row follows its own. */
export function DownloadsScreen({ focus }: { focus: string | null }) {
  const [filter, setFilter] = useState<FilterId>('all');
  const now = useNow();
  // Reducing the items to ids keeps progress and status texts out of the list's data. The filter
  // receives `now` because what it keeps can depend on the time.
  const itemIds = useDownloadsSlice(({ items }) =>
    sortItems(filterItems(items, filter, now)).map(({ row }) => row.itemId),
  );

  // Coming back from one of its own titles doesn't count as reopening the screen.
  const hasOpenedTitle = useRef(false);
  // The flag is good for one return. After opening a title under a filter, coming back keeps that
  // filter and clears the flag; the next return, with nothing opened in between, goes back to
  // 'all'.
  useOnReturn(() => {
    if (!hasOpenedTitle.current) setFilter('all');
    hasOpenedTitle.current = false;
  });
  const noteOpened = () => {
    hasOpenedTitle.current = true;
  };

  return (
    <GridScreen
      flush
      columns={1}
      gap={12}
      data={itemIds}
      keyExtractor={(itemId) => itemId}
      renderItem={({ item }) => <ListedDownload itemId={item} focused={item === focus} onOpen={noteOpened} />}
      header={<DownloadsHead filter={filter} onFilter={setFilter} />}
      empty={<NothingListed />}
      footer={<Footer />}
    />
  );
}

function ListedDownload({
  itemId,
  focused,
  onOpen,
}: {
  itemId: string;
  focused: boolean;
  onOpen: () => void;
}) {
  // The card is worked out from the whole view by id, as the list passes nothing else about the
  // item.
  const face = useDownloadsSlice((view) => cardFaceOf(view, itemId));
  const { actOn } = useDownloadActions();
  // An id without a card draws nothing. The check comes after both hooks, so their number stays
  // the same between renders.
  if (!face) return null;
  return (
    <Column>
      <DownloadCard
        face={face}
        focused={focused}
        onAction={(action) => {
          // Noted before the action runs, as opening may leave the screen and the return has to
          // find the flag set. The other actions don't touch the filter.
          if (action === 'open') onOpen();
          actOn(itemId, action);
        }}
      />
    </Column>
  );
}

/**
 * Covers three reasons for an empty list, and their order matters. Loading is checked first, so
 * that downloads not yet read aren't announced as missing; then a filter that matches nothing; and
 * only then the invitation to download something.
 */
function NothingListed() {
  const { isLoaded, hasItems } = useDownloadsSlice(({ isLoaded, items }) => ({
    isLoaded,
    hasItems: items.length > 0,
  }));
  if (!isLoaded) {
    return (
      <Column style={styles.waiting}>
        <Skeleton width="100%" height={174} rounded={shape.card} />
      </Column>
    );
  }
  // There are downloads, but none passes the filter, so a short line is enough and the chips above
  // stay in reach.
  if (hasItems) {
    return (
      <Column>
        <T muted style={styles.noMatch}>
          Aucun téléchargement dans cette liste.
        </T>
      </Column>
    );
  }
  return (
    <StateBlock
      icon="download"
      title="Rien à regarder hors connexion"
      text="Téléchargez un film ou des épisodes depuis leur page : ils restent dans Ivro et se lisent sans internet. Vous êtes prévenu avant toute suppression."
      actions={
        <>
          <Button label="Parcourir les films" onPress={() => router.navigate(ALL_FILMS_ROUTE)} />
          <Button variant="line" label="Parcourir les séries" onPress={() => router.navigate('/series')} />
        </>
      }
    />
  );
}

function Footer() {
  const { removeAll } = useDownloadActions();
  // `hasItems` counts downloads in any state, since each can be removed. `hasFiles` asks for a
  // completed row with bytes written, so the note about where files are kept doesn't appear while
  // everything is still waiting or running.
  const { hasItems, hasFiles } = useDownloadsSlice(({ items }) => ({
    hasItems: items.length > 0,
    hasFiles: items.some(({ row }) => row.status === 'completed' && row.bytesDone > 0),
  }));
  // The way to the settings stays even when the list is empty.
  return (
    <Column style={styles.footer}>
      <View style={styles.buttons}>
        <Button
          variant="text"
          icon="gear"
          label="Réglages des téléchargements"
          hitSlop={6}
          onPress={() => router.navigate('/settings')}
        />
        {hasItems && (
          <Button
            small
            variant="danger"
            icon="trash"
            label="Tout supprimer"
            onPress={removeAll}
            style={styles.removeAll}
          />
        )}
      </View>
      {hasFiles && (
        <T variant="smallMeta" muted>
          Les fichiers restent dans Ivro : ils n’apparaissent ni dans Photos ni dans Fichiers.
        </T>
      )}
    </Column>
  );
}

/**
 * The negative margin on `buttons` widens the row by the text button's inset on both sides, to
 * line its labels up with the note below.
 */
const styles = StyleSheet.create({
  waiting: { paddingVertical: 16 },
  removeAll: { paddingHorizontal: 4 },
  noMatch: { paddingVertical: 32, textAlign: 'center' },
  footer: { gap: 10, paddingTop: 8 },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 4,
    marginHorizontal: -TEXT_BUTTON_INSET,
  },
});
