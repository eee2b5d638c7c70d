/*
 * Puts the search screen together: a box and some ideas at the top, grouped results below, and a
 * message when there are none. `useSearch` holds the typed text, the query and the rows, and its
 * one state object also goes to the header and to the empty message. The rows are a flat list in
 * which headings stand among the results, told apart by `kind`. A text that comes from a link
 * enters through `type`, the same way as one typed by hand.
 */
import { router } from 'expo-router';
import { useDeferredValue, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { AssistantEntry } from '@/features/assistant';
import { TonightRail } from '@/features/channels';
import { HeadActions } from '@/features/inbox';
import { useNow, useScreenData } from '@/state';
import {
  Chip,
  ChipRow,
  formatCount,
  GridScreen,
  PageHead,
  SearchBox,
  SectionHeader,
  SeeMore,
  space,
  useScreenLayout,
} from '@/ui';
import { NoResults } from './NoResults';
import { ResultRow } from './ResultRow';
import type { SearchHead, SearchRow } from './search-rows';
import { useFirstSearch } from './useFirstSearch';
import { type SearchState, useSearch } from './useSearch';

/**
 * A chip passes its label to `type`, so a topic is an ordinary search text and not a filter by
 * category.
 */
const TOPICS = ['Info', 'Sport', 'Cinéma', 'Jeunesse', 'Documentaires', 'Musique'];
const TONIGHT_PICKS = 6;
const ROWS_ON_SCREEN = 12;

/** `q` is a text that a link asks for. `onTaken` clears it, so that the same link applies again next time. */
export function Search({ q, onTaken }: { q?: string; onTaken: () => void }) {
  const search = useSearch();
  const { query, hasAllRows, open } = search;
  // One time shared by the rows, so that no two of them disagree on whether a programme has begun.
  const now = useNow();
  // The last results show before the rows beyond the screen are rendered.
  const drawsAhead = useDeferredValue(hasAllRows) && hasAllRows;

  // As an effect event it calls the latest `search.type` and `onTaken`, while the effect below
  // depends on `q` alone.
  const take = useEffectEvent((text: string) => {
    search.type(text);
    onTaken();
  });
  // Once `onTaken` has cleared `q`, the effect runs again and does nothing.
  useEffect(() => {
    if (q) take(q);
  }, [q]);

  // The marks follow the query, even while the rows are still those found for an earlier one.
  const renderRow = ({ item: row }: { item: SearchRow }) =>
    row.kind === 'head' ? (
      <GroupHead head={row} query={query} />
    ) : (
      <ResultRow result={row} query={query} now={now} onOpen={open} />
    );

  return (
    <GridScreen
      testID="search"
      flush
      columns={1}
      gap={0}
      subject={query}
      initialNumToRender={ROWS_ON_SCREEN}
      drawsAhead={drawsAhead}
      data={search.rows}
      keyExtractor={({ key }) => key}
      getItemType={({ kind }) => kind}
      renderItem={renderRow}
      header={<SearchTop search={search} />}
      empty={<NoResults search={search} />}
    />
  );
}

function SearchTop({ search: { typed, busy, type, submit } }: { search: SearchState }) {
  const { pad, coarse } = useScreenLayout();
  // Loaded whatever is typed, because its arrival also lets the first search below begin. An empty
  // list counts as arrived; only `undefined` holds that search back.
  const tonight = useScreenData(({ library }) => library.tonight(TONIGHT_PICKS), []);
  useFirstSearch(tonight.data !== undefined);

  // The ideas depend on `typed` and not on the query, so they go at the first letter, without the
  // delay of the search. A lone space hides them too.
  return (
    <>
      <PageHead
        title="Recherche"
        sub="Chaînes, programmes du guide, films, séries et épisodes — toutes sources confondues"
        actions={<HeadActions search={false} />}
      />
      <View aria-busy={busy} style={{ gap: space.s3, paddingHorizontal: pad }}>
        <SearchBox
          value={typed}
          placeholder="Chaîne, film, série, programme…"
          autoFocus={!coarse}
          onChangeText={type}
          onSubmit={submit}
        />
        <AssistantEntry variant="button" />
      </View>
      {typed === '' && (
        <View style={styles.ideas}>
          <ChipRow pad={pad}>
            {TOPICS.map((topic) => (
              <Chip key={topic} label={topic} selected={false} onPress={() => type(topic)} />
            ))}
          </ChipRow>
          <TonightRail title="À l’affiche ce soir" why={null} picks={tonight.data ?? []} />
        </View>
      )}
    </>
  );
}

/**
 * `more` is undefined when no match is left out, and the button is then not drawn.
 */
function GroupHead({ head: { title, count, more }, query }: { head: SearchHead; query: string }) {
  return (
    <View testID="search-group" style={styles.group}>
      <SectionHeader
        title={title}
        count={formatCount(count)}
        more={more && <SeeMore onPress={() => router.navigate({ pathname: more, params: { q: query } })} />}
      />
    </View>
  );
}

/**
 * The list has no gap of its own, so the space around a heading is set here. The negative margin
 * draws the first result closer to it.
 */
const styles = StyleSheet.create({
  ideas: { marginTop: space.s4 },
  group: { marginTop: 22, marginBottom: -space.s2 },
});
