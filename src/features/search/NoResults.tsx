/*
 * Fills the search screen when there are no results to list: nothing for an empty query, a
 * skeleton during the search, a failure with a retry, or a message that nothing was found. The
 * states are tested in that order and the first that fits wins.
 */
import { StyleSheet, View } from 'react-native';
import { navigate } from '@/state';
import {
  Button,
  LoadFailure,
  MEDIA_ROW_THUMB,
  quoted,
  radius,
  Skeleton,
  StateBlock,
  space,
  useScreenLayout,
} from '@/ui';
import type { SearchState } from './useSearch';

const PLACEHOLDERS = [0, 1, 2, 3, 4];

export function NoResults({ search: { query, busy, failed, retry, type } }: { search: SearchState }) {
  if (query === '') return null;
  // Tested before `failed`, so a search in progress shows the skeleton even if a failure is still
  // set.
  if (busy) return <SearchSkeleton />;
  if (failed) return <LoadFailure title="La recherche n’a pas abouti" onRetry={retry} />;
  // Reached only when a search for a non-empty query has ended without failing. Its actions clear
  // the query or open the settings.
  return (
    <StateBlock
      icon="search"
      title="Aucun résultat"
      text={`Rien pour ${quoted(query)} dans vos langues. Les contenus dans d’autres langues sont masqués.`}
      actions={
        <>
          <Button label="Effacer" variant="line" onPress={() => type('')} />
          <Button label="Langues des contenus" variant="text" onPress={() => navigate('/settings')} />
        </>
      }
    />
  );
}

/**
 * Takes the thumbnail size from `MEDIA_ROW_THUMB` and the side padding from the screen layout.
 */
function SearchSkeleton() {
  const { pad } = useScreenLayout();
  return (
    <View
      role="progressbar"
      aria-label="Recherche en cours"
      style={[styles.rows, { paddingHorizontal: pad }]}
    >
      {PLACEHOLDERS.map((place) => (
        <View key={place} style={styles.row}>
          <Skeleton {...MEDIA_ROW_THUMB} rounded={radius.sm} />
          <View style={styles.lines}>
            <Skeleton width="55%" height={13} rounded={radius.xs} />
            <Skeleton width="35%" height={11} rounded={radius.xs} />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: space.s4, paddingTop: 24 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  lines: { flex: 1, gap: space.s2 },
});
