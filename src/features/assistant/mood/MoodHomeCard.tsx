/*
 * A home card that opens the mood sheet. The open flag lives here and the sheet is a sibling of
 * the pressable, so presses inside the sheet don't belong to the card.
 */
import { useState } from 'react';
import { PromptCard } from '@/features/assistant/PromptCard';
import { PressableScale, space, useScreenLayout } from '@/ui';
import { MoodSheet } from './MoodSheet';
import { MOOD_CARD_SUB, MOOD_TITLE } from './mood-copy';

export function MoodHomeCard() {
  const { pad } = useScreenLayout();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <PressableScale
        role="button"
        aria-label={`${MOOD_TITLE} ${MOOD_CARD_SUB}`}
        lift={false}
        frame={{ marginTop: space.s3, marginHorizontal: pad }}
        onPress={() => setOpen(true)}
      >
        <PromptCard icon="sparkles" title={MOOD_TITLE} sub={MOOD_CARD_SUB} />
      </PressableScale>
      <MoodSheet visible={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
