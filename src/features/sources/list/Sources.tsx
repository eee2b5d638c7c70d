/*
 * Lists the sources as cards and opens the sheets that add, edit and remove them. Two loads feed
 * the cards, the sources and their health, joined by source id; a card waits for its health unless
 * that load has failed. Refreshing, moving, hiding and removing go through a shared actions hook,
 * whose error appears in a banner above the cards. Each sheet is driven by state kept here, and
 * its outcome ends in a toast or, for an import that brought nothing, in a banner of its own.
 */
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import type { Source } from '@/core/store';
import { PageTop } from '@/features/page';
import { EmptyPlaylist } from '@/features/sources/EmptyPlaylist';
import type { SourceFormOutcome } from '@/features/sources/form/submission';
import { useNow, useScreenData } from '@/state';
import {
  Button,
  ErrorNote,
  IconButton,
  LoadFailure,
  Screen,
  StateBlock,
  space,
  useScreenLayout,
  useToast,
} from '@/ui';
import { SourceCard } from './SourceCard';
import { AddSourceSheet, EditSourceSheet, RemoveSourceSheet } from './SourceSheets';
import { useSourceActions } from './useSourceActions';

const ADD_LABEL = 'Ajouter une source';

type SourcesProps = {
  /** A link asks for the add sheet. The screen stays mounted, so the request must be cleared for the next one. */
  isAddAsked: boolean;
  onAddAnswered: () => void;
};

export function Sources({ isAddAsked, onAddAnswered }: SourcesProps) {
  const { pad, compact } = useScreenLayout();
  const toast = useToast();
  const now = useNow();
  const {
    data: sources,
    error: loadError,
    reload,
  } = useScreenData(({ library }) => library.sources(), [], { keepWhenLocked: true });
  // Reloads whenever `now` changes, because a subscription can expire without anything in the
  // library changing.
  const overview = useScreenData(({ sourceHealth }) => sourceHealth.overview(), [], {
    reloadOn: [now],
    keepWhenLocked: true,
  });
  // Health that came after its card would push the buttons away from under the finger.
  const cards = (sources ?? [])
    .map((source) => ({
      source,
      health: overview.data?.find(({ sourceId }) => sourceId === source.id) ?? null,
    }))
    .filter(({ health }) => health || overview.error);

  const [isAdding, setAdding] = useState(false);
  // The source itself is the open state: setting one opens its sheet, and null closes it.
  const [edited, setEdited] = useState<Source | null>(null);
  const [removing, setRemoving] = useState<Source | null>(null);
  // Only the id is kept and the source is looked up on each render, so the banner shows its
  // current data and disappears once the source is no longer in the list.
  const [emptyId, setEmptyId] = useState<string | null>(null);
  // Clears the banner only if it is about this source: when A came in empty, refreshing B leaves
  // A's banner in place. The update reads the current id, since a refresh may finish long after
  // the render that started it.
  const forgetEmpty = (id: string) => setEmptyId((current) => (current === id ? null : current));
  const actions = useSourceActions(forgetEmpty);
  const emptySource = sources?.find(({ id }) => id === emptyId);

  // The banner is above the cards, off screen for a user who refreshed a card further down.
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  // A refresh clears the error before it starts, so failing twice with the same sentence still
  // changes the value and scrolls again. Clearing it doesn't scroll.
  useEffect(() => {
    if (actions.error) page.current?.scrollTo({ y: 0, animated: false });
  }, [actions.error]);

  // The sheet is visible while either flag is set, so both have to be cleared. Leaving the request
  // unanswered would keep it open.
  function closeAdd(): void {
    setAdding(false);
    if (isAddAsked) onAddAnswered();
  }

  function finishAdd({ result, empty }: SourceFormOutcome): void {
    // An import with content also clears a banner left by an earlier empty one.
    setEmptyId(empty ? result.sourceId : null);
    if (!empty) toast('Source ajoutée');
  }

  // An edit may have mended what the empty banner or the error complained of, so both go before
  // the success is announced.
  function finishEdit({ id }: Source): void {
    forgetEmpty(id);
    actions.clearError();
    toast('Source modifiée');
  }

  // The load failure shows only when there are no sources to display, so a failed reload leaves
  // the existing cards alone. The invitation to add a source needs a loaded list of length 0;
  // during the first load `sources` is undefined and neither appears.
  return (
    <Screen ref={page}>
      <PageTop
        title="Sources"
        sub="Ivro fusionne vos sources en une seule bibliothèque. Vous n’avez rien à gérer au quotidien."
        actions={
          <IconButton kind="round" size={44} icon="plus" label={ADD_LABEL} onPress={() => setAdding(true)} />
        }
      />
      <View style={{ paddingHorizontal: pad }}>
        <ErrorNote text={actions.error} />
        {emptySource && (
          <EmptyPlaylist onEdit={() => setEdited(emptySource)} onRemove={() => setRemoving(emptySource)} />
        )}
        {!sources && loadError && <LoadFailure title="Impossible de lire vos sources" onRetry={reload} />}
        {sources?.length === 0 && (
          <StateBlock
            icon="src"
            title="Ajoutez une source pour commencer"
            text="Une playlist ou un compte fournisseur. Ivro range le reste."
            actions={<Button variant="line" label={ADD_LABEL} onPress={() => setAdding(true)} />}
          />
        )}
        <View style={[styles.cards, !compact && styles.wrapped]}>
          {cards.map(({ source, health }) => (
            <View key={source.id} style={!compact && styles.cell}>
              <SourceCard
                source={source}
                health={health}
                now={now}
                busy={actions.busyIds.includes(source.id)}
                onMove={(direction) => actions.move(source, direction)}
                onHideDead={() => actions.hideDead(source)}
                onShowHidden={() => actions.showHidden(source)}
                onRefresh={() => actions.refreshSource(source)}
                onEdit={() => setEdited(source)}
                onRemove={() => setRemoving(source)}
              />
            </View>
          ))}
          {/* They take up the rest of the last row, whose cards would otherwise be wider than those above. */}
          {!compact && cards.length > 2 && (
            <>
              <View style={styles.cell} />
              <View style={styles.cell} />
            </>
          )}
        </View>
      </View>
      <AddSourceSheet visible={isAdding || isAddAsked} onClose={closeAdd} onDone={finishAdd} />
      <EditSourceSheet source={edited} onClose={() => setEdited(null)} onDone={finishEdit} />
      <RemoveSourceSheet
        source={removing}
        onClose={() => setRemoving(null)}
        onDone={(source) => {
          // The sheet closes at once, without waiting for the removal. The promise can be left
          // alone because the action reports its own success or failure in a toast.
          setRemoving(null);
          void actions.remove(source);
        }}
      />
    </Screen>
  );
}

/**
 * Cells start from 300 and share the spare width up to 560 each. In the compact layout neither
 * `wrapped` nor `cell` applies, and the cards stack at full width.
 */
const styles = StyleSheet.create({
  cards: { gap: space.s4 },
  wrapped: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { flexGrow: 1, flexBasis: 300, maxWidth: 560 },
});
