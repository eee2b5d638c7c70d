/*
 * Shows the user's library as one list under a row of tabs. The route and the chips both set the
 * tab, the library is read once for all tabs, and `useTabContent` turns the data into the list and
 * the choice of kinds. The header gets that choice back as chips, and `EmptyTab` covers loading,
 * failure and a tab with nothing in it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dottedLine } from '@/core/base';
import { HeadActions } from '@/features/inbox';
import { emptyEmoji, useSeasonMoment } from '@/features/seasons';
import { syncStatusLine, useSyncStatus } from '@/features/sync';
import { navigate, type ScreenData, syncFor, useApp, useNow, useReturnCount, useScreenData } from '@/state';
import {
  Button,
  Chip,
  ChipRow,
  GridScreen,
  LoadFailure,
  PageHead,
  StateBlock,
  space,
  useScreenLayout,
} from '@/ui';
import { type LibraryData, readLibrary } from './library-data';
import { EMPTY_TABS, LIBRARY_TABS, type LibraryTab, tabFromParam } from './library-tabs';
import { type ShelfChoice, useTabContent } from './useTabContent';
import { WrappedEntry } from './WrappedEntry';

/** Any narrower and the title would break in two beside three buttons. The dock leads to the search too. */
const SEARCH_BUTTON_FROM_WIDTH = 400;

type LibraryProps = {
  /** The tab that the route asks for. */
  asked?: string;
  /** Keeps the route in sync: otherwise a link to the tab that the route still names would do nothing. */
  onTabChosen: (tab: LibraryTab) => void;
};

export function Library({ asked, onTabChosen }: LibraryProps) {
  // The tab is kept with the `asked` it was set under, so that a new route can be told from a
  // choice made on a chip.
  const [shown, setShown] = useState({ asked, tab: tabFromParam(asked) });
  // Setting state while rendering makes React render again before it draws the children, so the
  // old tab doesn't flash. A route that stops naming a tab keeps the current one: from 'watch' to
  // undefined, 'watch' stays. An unknown name gives 'resume'.
  if (asked !== shown.asked) setShown({ asked, tab: asked ? tabFromParam(asked) : shown.tab });
  const { tab } = shown;
  const choose = (chosen: LibraryTab) => {
    // Stores the current `asked`, not the chosen tab: any other value would differ from the prop
    // on the next render, and the line above would set the tab from the route again.
    setShown({ asked, tab: chosen });
    onTabChosen(chosen);
  };

  const returns = useReturnCount();
  // The return count is a reason to read the library again, besides the first read.
  const library = useScreenData(readLibrary, [], { reloadOn: [returns] });
  // The data is undefined until the first read succeeds. The list is then empty, which brings up
  // `EmptyTab`.
  const { list, shelf } = useTabContent(tab, library.data);

  return (
    <GridScreen
      testID="library"
      {...list}
      subject={tab}
      header={<LibraryTop tab={tab} onChoose={choose} shelf={shelf} />}
      empty={<EmptyTab tab={tab} library={library} />}
    />
  );
}

type LibraryTopProps = { tab: LibraryTab; onChoose: (tab: LibraryTab) => void; shelf: ShelfChoice };

function LibraryTop({ tab, onChoose, shelf }: LibraryTopProps) {
  const { platform, services } = useApp();
  const { pad, width } = useScreenLayout();
  const now = useNow();
  const sync = useSyncStatus(syncFor(platform, services).service);
  // The sync status joins the subtitle only while sync is enabled.
  const sub = dottedLine(
    'Vos favoris, votre historique, vos films et séries à voir',
    sync.enabled ? syncStatusLine(sync, now) : null,
  );

  return (
    <>
      <PageHead
        title="Ma bibliothèque"
        sub={sub}
        actions={<HeadActions search={width >= SEARCH_BUTTON_FROM_WIDTH} />}
      />
      <WrappedEntry now={now} pad={pad} />
      <View style={styles.chips}>
        <ChipRow pad={pad}>
          {LIBRARY_TABS.map(({ id, label }) => (
            <Chip key={id} label={label} selected={id === tab} onPress={() => onChoose(id)} />
          ))}
        </ChipRow>
        {shelf.kinds.length > 0 && (
          <ChipRow pad={pad}>
            {shelf.kinds.map(({ id, label, count }) => (
              <Chip
                key={id}
                label={label}
                count={count}
                selected={id === shelf.kind}
                onPress={() => shelf.choose(id)}
              />
            ))}
          </ChipRow>
        )}
      </View>
    </>
  );
}

/**
 * Without data it shows a failure with a retry if there is an error, and otherwise nothing, as
 * while loading. Data is checked first, so once present it wins over an error.
 */
function EmptyTab({ tab, library }: { tab: LibraryTab; library: ScreenData<LibraryData> }) {
  // Called before the early return, since React needs the same hooks on every render.
  const theme = useSeasonMoment()?.theme ?? null;
  if (!library.data) {
    return (
      library.error && <LoadFailure title="La bibliothèque n’a pas pu se charger" onRetry={library.reload} />
    );
  }
  // `action` and `route` are taken out because they become the button. The icon, title and text
  // that remain are spread as props.
  const { action, route, ...block } = EMPTY_TABS[tab];
  return (
    <StateBlock
      {...block}
      emoji={tab === 'resume' ? emptyEmoji('noHistory', theme) : null}
      actions={<Button label={action} variant="line" onPress={() => navigate(route)} />}
    />
  );
}

const styles = StyleSheet.create({
  chips: { gap: space.s2, paddingVertical: space.s4 },
});
