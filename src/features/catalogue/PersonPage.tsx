/*
 * Shows one person's titles as a single list of rows. The name is looked up through the `vod`
 * service, and `group` flattens the directed and the acted titles into a heading and rows of
 * posters each, which `renderRow` tells apart by their kind. Without rows the list falls back on
 * `NoWorks`, which has to tell waiting, failure and an empty result apart.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { counted } from '@/core/base';
import type { PersonView, Poster } from '@/core/vod';
import { PageTop } from '@/features/page';
import { namesInRow, PosterRow, type PosterRowData, posterRows, usePosterColumns } from '@/features/posters';
import { personSummary } from '@/features/titles';
import { ALL_FILMS_ROUTE, navigate, type ScreenData, useScreenData } from '@/state';
import { Button, colors, GridScreen, LoadFailure, SectionHeader, StateBlock, space } from '@/ui';

type Row = PosterRowData | { kind: 'heading'; key: string; title: string; count: number };

/** What a director or an actor has in the user's own catalogue. */
export function PersonPage({ name }: { name: string }) {
  const person = useScreenData(({ vod }) => vod.person(name), [name]);
  const { data } = person;
  const { cols } = usePosterColumns();
  // The two lists are not merged: a title found in both stands under both headings.
  const rows = data
    ? [...group('Réalisateur', data.directed, cols), ...group('Acteur', data.acted, cols)]
    : [];

  const renderRow = ({ item: row, width }: { item: Row; width: number }) =>
    row.kind === 'posters' ? (
      <PosterRow items={row.items} columns={cols} width={width} />
    ) : (
      <View style={styles.heading}>
        <SectionHeader title={row.title} count={counted(row.count, 'titre')} />
      </View>
    );

  return (
    <GridScreen
      testID="person"
      flush
      columns={1}
      gap={0}
      data={rows}
      keyExtractor={({ key }) => key}
      namesOf={namesInRow}
      getItemType={({ kind }) => kind}
      renderItem={renderRow}
      header={
        <PageTop
          parent="/movies"
          title={data?.name ?? name}
          sub={data && personSummary(data.directed.length, data.acted.length)}
        />
      }
      empty={<NoWorks person={person} />}
    />
  );
}

/**
 * An empty list gives no heading either, so 0 directed and 5 acted titles leave the "Acteur" group
 * alone. The title is also the heading's key, so groups of one list need different titles. The
 * count is of titles, not of the rows they fill.
 */
function group(title: string, works: readonly Poster[], columns: number): Row[] {
  if (works.length === 0) return [];
  return [{ kind: 'heading', key: title, title, count: works.length }, ...posterRows(title, works, columns)];
}

function NoWorks({ person: { data, loading, error, reload } }: { person: ScreenData<PersonView> }) {
  // Tested first, so that once the person has been read neither the spinner nor the failure takes
  // the place of this answer.
  if (data) {
    return (
      <StateBlock
        icon="user"
        title="Rien dans vos langues"
        text="Aucun film ni aucune série de votre catalogue ne crédite cette personne dans les langues choisies."
        actions={
          <Button label="Parcourir les films" variant="line" onPress={() => navigate(ALL_FILMS_ROUTE)} />
        }
      />
    );
  }
  return (
    <>
      {loading && <ActivityIndicator aria-label="Chargement" color={colors.muted} style={styles.spinner} />}
      {error && (
        <LoadFailure
          title="Filmographie indisponible"
          text="Ivro n’a pas pu lire le catalogue pour le moment."
          onRetry={reload}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  heading: { marginTop: space.s1 },
  spinner: { padding: 56 },
});
