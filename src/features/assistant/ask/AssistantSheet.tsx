/*
 * Takes a wish in free text or from an example, sends it through useAsk and shows the stage the
 * request has reached: examples, a busy line, an error or the answer. The query and request state
 * live here, outside the Sheet, so they survive a close for as long as this component stays
 * mounted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MAX_QUESTION_CHARS } from '@/core/cloud';
import { BusyLine } from '@/features/assistant/BusyLine';
import { openVod } from '@/features/posters';
import { useApp, useLogger } from '@/state';
import { Button, Chip, ChipWrap, ErrorNote, Field, Sheet, space } from '@/ui';
import { Answer } from './Answer';
import { ASSISTANT_EXAMPLES, ASSISTANT_TITLE } from './ask-copy';
import { useAsk } from './useAsk';

export function AssistantSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const [query, setQuery] = useState('');
  const { state, ask } = useAsk(useApp().services.assistant, useLogger());
  const isAsking = state.status === 'asking';

  // The example is passed to ask directly because setQuery takes effect at the next render;
  // reading query here would send the previous text.
  function askExample(example: string): void {
    setQuery(example);
    void ask(example);
  }

  // Examples show when idle or failed, and so return after a null answer, which useAsk maps to
  // 'idle'. The keyboard's submit key doesn't go through the button's disabled state: ask itself
  // drops blank text, and a second wish sent while one is pending replaces it.
  return (
    <Sheet
      visible={visible}
      title={ASSISTANT_TITLE}
      sub="Dites ce qui vous ferait plaisir : Ivro cherche dans votre catalogue et vous conseille."
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Fermer" onPress={onClose} />
          <Button
            icon="search"
            label="Demander"
            disabled={isAsking || !query.trim()}
            onPress={() => ask(query)}
          />
        </>
      }
    >
      <Field
        label="Votre envie"
        placeholder={ASSISTANT_EXAMPLES[0]}
        autoCapitalize="sentences"
        returnKeyType="search"
        maxLength={MAX_QUESTION_CHARS}
        value={query}
        onChangeText={setQuery}
        onSubmitEditing={() => ask(query)}
      />
      {(state.status === 'idle' || state.status === 'failed') && (
        <ChipWrap>
          {ASSISTANT_EXAMPLES.map((example) => (
            <Chip key={example} wraps label={example} selected={false} onPress={() => askExample(example)} />
          ))}
        </ChipWrap>
      )}
      {isAsking && <BusyLine text="Ivro réfléchit…" />}
      {state.status === 'failed' && (
        <View style={styles.failure}>
          <ErrorNote text="La recherche n’a pas abouti. Réessayez dans un instant." />
        </View>
      )}
      {state.status === 'answered' && (
        <Answer
          answer={state.answer}
          onOpen={(item) => {
            // The sheet is told to close before the title opens, so that the title's page isn't
            // requested from behind an open sheet.
            onClose();
            openVod(item);
          }}
        />
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  failure: { marginTop: space.s4 },
});
