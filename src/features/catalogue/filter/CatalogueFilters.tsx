/*
 * Puts the search box and a button for the filter sheet in one bar. The filter itself lives in the
 * `FilterState` that the page passes in: the controls read `filter` and write through `change` or
 * `replace`, and the only state kept here is whether the sheet is open. The summary supplies the
 * languages and genres on offer, with their counts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AudioLanguageCount, VodKind } from '@/core/store';
import type { CatalogueSummary } from '@/core/vod';
import { Button, Chip, ChipWrap, SearchBox, Segmented, Sheet, space, T, useScreenLayout } from '@/ui';
import { activeFilterCount, CATALOGUE_SORTS } from './catalogue-filter';
import { GenreChips } from './GenreChips';
import type { FilterState } from './useCatalogueFilter';

const SEARCH_LABELS = { movie: 'Rechercher un film', series: 'Rechercher une série' };

type CatalogueFiltersProps = { kind: VodKind; state: FilterState; summary: CatalogueSummary };

/** The search box, and the sheet of the other filters. Each choice applies at once. */
export function CatalogueFilters({ kind, state, summary }: CatalogueFiltersProps) {
  const { filter, change, replace } = state;
  const { pad } = useScreenLayout();
  const [isOpen, setOpen] = useState(false);
  // Leaves out the search and `toConfirm`, so neither puts a number on the button or brings up
  // "Tout effacer".
  const count = activeFilterCount(filter);
  // Has nothing to save or undo, whichever way the sheet is closed.
  const close = () => setOpen(false);
  // Because `replace` starts from no filter, whatever should survive has to be named here. A
  // search for "mer" in Drame by title becomes a search for "mer" alone, in the default order.
  const clear = () => replace({ query: filter.query, toConfirm: filter.toConfirm });

  return (
    <View style={[styles.bar, { paddingHorizontal: pad }]}>
      <View style={styles.search}>
        <SearchBox
          dense
          label={SEARCH_LABELS[kind]}
          placeholder={`${SEARCH_LABELS[kind]}…`}
          value={filter.query}
          onChangeText={(query) => change({ query })}
        />
      </View>
      <Chip
        label="Filtres"
        icon="layers"
        count={count || undefined}
        selected={count > 0}
        onPress={() => setOpen(true)}
      />
      <Sheet
        visible={isOpen}
        title="Filtres"
        onClose={close}
        actions={
          <>
            {count > 0 && <Button label="Tout effacer" variant="line" onPress={clear} />}
            <Button label="Voir les titres" onPress={close} />
          </>
        }
      >
        <View style={styles.choices}>
          <SortAndLanguages state={state} languages={summary.languages} />
          <T variant="ui" style={styles.label}>
            Genres
          </T>
          <GenreChips state={state} summary={summary} />
        </View>
      </Sheet>
    </View>
  );
}

type SortAndLanguagesProps = { state: FilterState; languages: readonly AudioLanguageCount[] };

/**
 * The language chips also appear when the summary lists no language but one is chosen. Otherwise
 * that choice could not be taken back here.
 */
function SortAndLanguages({ state: { filter, change }, languages }: SortAndLanguagesProps) {
  // Null stands for no choice of language and belongs to the "Vos langues" chip. Exactly one value
  // can match, so choosing a language replaces the one before.
  const choiceOf = (language: string | null) => ({
    selected: filter.language === language,
    // Pressing the selected chip sets the same language again and doesn't clear it.
    onPress: () => change({ language }),
  });

  return (
    <>
      <Segmented
        stretch
        label="Trier par"
        segments={CATALOGUE_SORTS}
        value={filter.sort}
        onChange={(sort) => change({ sort })}
      />
      {(languages.length > 0 || filter.language !== null) && (
        <ChipWrap>
          <Chip label="Vos langues" {...choiceOf(null)} />
          {languages.map(({ code, count }) => (
            <Chip key={code} label={code.toUpperCase()} count={count} {...choiceOf(code)} />
          ))}
        </ChipWrap>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  search: { flex: 1 },
  choices: { gap: space.s4 },
  label: { marginBottom: -6 },
});
