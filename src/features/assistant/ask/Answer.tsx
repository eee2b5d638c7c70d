/*
 * Renders an assistant answer as an optional sentence, an optional note and a list of titles to
 * open. The sentence and the note can appear together: an answer with a sentence but no items also
 * gets the note that nothing matched.
 */
import { StyleSheet, View } from 'react-native';
import type { AssistantAnswer } from '@/core/cloud';
import type { Poster } from '@/core/vod';
import { PosterFace, taglineKey } from '@/features/posters';
import { colors, fonts, Icon, isActive, PressTarget, shape, space, T, useLiveRegion } from '@/ui';
import { answerNote } from './ask-copy';

const POSTER_WIDTH = 54;

/**
 * The live region gets the sentence, or the note when the sentence is empty or null. With a
 * sentence and at least one item, answerNote gives null and no note is drawn.
 */
export function Answer({ answer, onOpen }: { answer: AssistantAnswer; onOpen: (item: Poster) => void }) {
  const note = answerNote(answer);
  return (
    <View aria-live={useLiveRegion(answer.answer || note)} style={styles.answer}>
      {answer.answer ? <T style={styles.sentence}>{answer.answer}</T> : null}
      {note ? <T muted>{note}</T> : null}
      <View>
        {answer.items.map((item) => (
          <Pick key={taglineKey(item)} item={item} onOpen={() => onOpen(item)} />
        ))}
      </View>
    </View>
  );
}

/**
 * One pressable row per title. The label joins title and meta, as in "Titre, 1998", and drops the
 * comma when there is no meta.
 */
function Pick({ item, onOpen }: { item: Poster; onOpen: () => void }) {
  const { title, meta, posterUrl, backdropUrl } = item;
  return (
    <PressTarget
      role="button"
      aria-label={meta ? `${title}, ${meta}` : title}
      onPress={onOpen}
      style={(state) => [styles.row, isActive(state) && styles.active]}
    >
      <PosterFace
        title={title}
        posterUrl={posterUrl}
        backdropUrl={backdropUrl}
        width={POSTER_WIDTH}
        badge={null}
      />
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={2}>
          {title}
        </T>
        {meta ? (
          <T variant="meta" muted numberOfLines={1}>
            {meta}
          </T>
        ) : null}
      </View>
      <Icon name="right" size={18} color={colors.muted} />
    </PressTarget>
  );
}

/**
 * The row's margin of -6 cancels its padding of 6: posters stay aligned with the sentence above,
 * while the active background reaches 6 further out on both sides.
 */
const styles = StyleSheet.create({
  answer: { gap: space.s2 },
  sentence: { fontFamily: fonts.display, fontSize: 18, lineHeight: 25 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    marginHorizontal: -6,
    padding: 6,
    borderRadius: shape.card,
  },
  active: { backgroundColor: colors.fgSoft },
  texts: { flex: 1, gap: 3 },
});
