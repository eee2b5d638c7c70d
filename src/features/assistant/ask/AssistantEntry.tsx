/*
 * Decides from the cloud AI configuration whether the assistant is offered, and leads to one of
 * two sheets. The configuration becomes an offer, the offer picks the sheet that a press opens,
 * and a successful activation moves from the activation sheet to the asking one. The entry comes
 * as a full card or as a small button.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PromptCard } from '@/features/assistant/PromptCard';
import { useScreenData } from '@/state';
import { Button, PressTarget, space, useScreenLayout } from '@/ui';
import { ActivationSheet } from './ActivationSheet';
import { AssistantSheet } from './AssistantSheet';
import { type AssistantOffer, assistantOffer } from './activation';
import { ASSISTANT_TITLE } from './ask-copy';

const CARD = {
  title: 'Dites ce que vous voulez voir',
  sub: 'Une phrase, Ivro cherche dans votre catalogue.',
};

type AssistantEntryProps = { variant: 'card' | 'button' };
/**
 * 'hidden' is dealt with before Entry is rendered, so its state can't hold an offer that has no
 * sheet.
 */
type ShownOffer = Exclude<AssistantOffer, 'hidden'>;

/** The entry point to the assistant. Without a cloud service it shows nothing. */
export function AssistantEntry({ variant }: AssistantEntryProps) {
  const { data: config, loading } = useScreenData(({ cloudAi }) => cloudAi.config(), [], {
    keepWhenLocked: true,
  });
  // Just the button keeps its place during the first load. The card falls through with an
  // undefined config, which assistantOffer turns into 'hidden', so it renders nothing until a key
  // is known.
  if (!config && loading && variant === 'button') return <View style={styles.awaited} />;
  const offer = assistantOffer(config);
  return offer === 'hidden' ? null : <Entry variant={variant} offer={offer} />;
}

function Entry({ variant, offer }: AssistantEntryProps & { offer: ShownOffer }) {
  const { pad } = useScreenLayout();
  // Null means both sheets are closed. As a single value drives them, they can't be visible
  // together, and onActivated swaps 'activate' for 'ask' in one update without waiting for a new
  // offer.
  const [sheet, setSheet] = useState<ShownOffer | null>(null);
  const open = () => setSheet(offer);
  const close = () => setSheet(null);

  return (
    <>
      {variant === 'button' ? (
        <View style={styles.line}>
          <Button small variant="line" icon="speech" label={ASSISTANT_TITLE} onPress={open} />
        </View>
      ) : (
        <PressTarget
          role="button"
          aria-label={`${CARD.title}. ${CARD.sub}`}
          onPress={open}
          style={({ pressed }) => [styles.card, { marginHorizontal: pad }, pressed && styles.pressed]}
        >
          <PromptCard icon="speech" {...CARD} />
        </PressTarget>
      )}
      <ActivationSheet visible={sheet === 'activate'} onClose={close} onActivated={() => setSheet('ask')} />
      <AssistantSheet visible={sheet === 'ask'} onClose={close} />
    </>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'flex-start' },
  // As high as the button, so that what follows doesn't move when it comes.
  awaited: { height: 44 },
  card: { marginTop: space.s3 },
  pressed: { opacity: 0.8 },
});
