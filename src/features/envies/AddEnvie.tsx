/*
 * Lets the user add an envie, by typing it or by touching an idea. The trimmed text is debounced
 * and sent to the interests service; an empty box shows ideas, a filled one shows matches, and the
 * adult form shows preset chips without a box. Whichever way is taken, the envie goes through the
 * same add function to the parent's onAdd, and the box is cleared only if that succeeds.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { fold } from '@/core/base';
import { guessKind, type InterestSuggestion, MAX_LABEL_CHARS } from '@/core/interests';
import { useScreenData } from '@/state';
import {
  Chip,
  ChipWrap,
  colors,
  Icon,
  List,
  Row,
  radius,
  SearchBox,
  Skeleton,
  shape,
  space,
  T,
  useChipHeight,
  useDebounced,
} from '@/ui';
import { kindLabel, suggestionA11y } from './envies-copy';
import type { NewEnvie } from './useEnvies';

const SUGGESTION_DELAY_MS = 150;
const MAX_PRESET_CHIPS = 14;
const MAX_TYPED_ROWS = 8;
/** Of the first ideas, and of the six shows under them. */
const IDEA_WIDTHS = [178, 103, 93, 105, 76, 92, 121, 89, 110, 96, 143, 131, 92, 88];
const IDEA_LIST_HEIGHT = 371;

/**
 * Resolves to true when the envie was added. On false the typed text stays in the box, ready to be
 * corrected or sent again.
 */
export type OnAdd = (envie: NewEnvie) => Promise<boolean>;

/** With `adult`, it only offers the adult presets. */
export function AddEnvie({ onAdd, adult = false }: { onAdd: OnAdd; adult?: boolean }) {
  const [text, setText] = useState('');
  const typed = text.trim();
  // typed decides at once between ideas and matches, but query follows 150 ms later. Just after a
  // keystroke the suggestions can therefore still be those of the previous text.
  const query = useDebounced(typed, SUGGESTION_DELAY_MS);
  const { data, loading } = useScreenData(({ interests }) => interests.suggestions(query), [query], {
    keepWhenLocked: !adult,
  });
  // Each form keeps only its own side: presets marked adult never reach the ordinary box, nor
  // ordinary ones the adult chips. Before the first answer the list is empty.
  const suggestions = (data ?? []).filter((suggestion) => suggestion.adult === adult);

  // text is the value from the render in which the addition began. If "psg" was sent and the box
  // reads "ligue" by the time onAdd resolves, the two differ and "ligue" is kept.
  async function add(envie: NewEnvie): Promise<void> {
    // An addition takes a moment, during which the next envie may have been typed.
    if (await onAdd(envie)) setText((current) => (current === text ? '' : current));
  }

  // There is no box here, so the text stays empty and the presets are those that the service gives
  // for an empty query.
  if (adult) return <PresetChips presets={suggestions} onAdd={add} />;
  return (
    <View style={styles.box}>
      <SearchBox
        label="Ajouter une envie"
        placeholder="Équipe, émission, genre…"
        maxLength={MAX_LABEL_CHARS}
        value={text}
        onChangeText={setText}
        onSubmit={() => typed && add({ kind: guessKind(typed), label: typed })}
      />
      {typed !== '' && <Matches typed={typed} suggestions={suggestions} onAdd={add} />}
      {!typed && (data || !loading ? <Ideas suggestions={suggestions} onAdd={add} /> : <IdeaSkeletons />)}
    </View>
  );
}

type SuggestionsProps = { suggestions: readonly InterestSuggestion[]; onAdd: (envie: NewEnvie) => void };

function Ideas({ suggestions, onAdd }: SuggestionsProps) {
  // Presets become chips, cut to 14, and programmes from the guide become rows, as many as the
  // service returned. A suggestion with any other source is not shown among the ideas.
  const presets = suggestions.filter(({ source }) => source === 'preset');
  const shows = suggestions.filter(({ source }) => source === 'guide');
  return (
    <>
      <PresetChips presets={presets.slice(0, MAX_PRESET_CHIPS)} onAdd={onAdd} />
      {shows.length > 0 && (
        <List>
          <T variant="meta" muted role="heading" style={styles.heading}>
            Dans le guide en ce moment
          </T>
          {shows.map((show) => (
            <SuggestionRow key={show.id} suggestion={show} onAdd={() => onAdd(show)} />
          ))}
        </List>
      )}
    </>
  );
}

/** Reading the guide takes a moment, after which the ideas would push the envies from under a finger. */
function IdeaSkeletons() {
  // The height follows that of real chips, but the widths are fixed, one for each of the 14 chips
  // at most. Raising MAX_PRESET_CHIPS calls for more widths, or the page will move when the ideas
  // arrive.
  const height = useChipHeight();
  return (
    <>
      <ChipWrap>
        {IDEA_WIDTHS.map((width, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they never move
          <Skeleton key={place} width={width} height={height} rounded={radius.pill} />
        ))}
      </ChipWrap>
      <Skeleton width="100%" height={IDEA_LIST_HEIGHT} rounded={shape.panel} />
    </>
  );
}

function Matches({ typed, suggestions, onAdd }: SuggestionsProps & { typed: string }) {
  // What the user typed, offered as it stands with a guessed kind, so that an envie unknown to the
  // suggestions can still be added.
  const own = { kind: guessKind(typed), label: typed, hint: null };
  // Both labels are folded before they are compared, so the user's own row is left out when a
  // suggestion already says the same in a slightly different spelling.
  const isSuggested = suggestions.some(({ label }) => fold(label) === fold(typed));
  return (
    <List>
      {suggestions.slice(0, MAX_TYPED_ROWS).map((match) => (
        <SuggestionRow key={match.id} suggestion={match} onAdd={() => onAdd(match)} />
      ))}
      {!isSuggested && <SuggestionRow suggestion={own} onAdd={() => onAdd(own)} />}
    </List>
  );
}

/**
 * Shows every preset it is given: Ideas cuts the list beforehand, while the adult form passes it
 * whole.
 */
function PresetChips({
  presets,
  onAdd,
}: {
  presets: readonly InterestSuggestion[];
  onAdd: SuggestionsProps['onAdd'];
}) {
  return (
    <ChipWrap>
      {presets.map((preset) => (
        <Chip
          key={preset.id}
          icon="plus"
          label={preset.label}
          selected={false}
          onPress={() => onAdd(preset)}
        />
      ))}
    </ChipWrap>
  );
}

/**
 * Asks for no id, so that the typed envie, which has none, fits the same row as a suggestion.
 */
type SuggestionRowProps = { suggestion: NewEnvie & { hint: string | null }; onAdd: () => void };

function SuggestionRow({ suggestion, onAdd }: SuggestionRowProps) {
  const { label, kind, hint } = suggestion;
  return (
    <Row label={suggestionA11y(suggestion)} onPress={onAdd}>
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={1}>
          {label}
        </T>
        <T variant="smallMeta" muted>
          {hint ? `${kindLabel(kind)} · ${hint}` : kindLabel(kind)}
        </T>
      </View>
      <Icon name="plus" color={colors.accent} />
    </Row>
  );
}

const styles = StyleSheet.create({
  box: { gap: space.s4 },
  heading: { paddingVertical: space.s3, paddingHorizontal: space.s4, fontWeight: '600' },
  texts: { flex: 1, minWidth: 0, gap: 1 },
});
