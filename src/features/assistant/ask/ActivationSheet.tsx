/*
 * Asks for consent before the assistant's AI is switched on, showing what is sent and where to
 * turn it off again. "Activer" runs activateAi through the busy guard, which disables the button
 * meanwhile, and failures go to the failure report under 'ai_not_activated'.
 */
import { StyleSheet, View } from 'react-native';
import { AI_DISCLOSURE } from '@/features/assistant/assistant-copy';
import { useApp, useFailureReport } from '@/state';
import { Button, Sheet, space, T, useBusy } from '@/ui';
import { activateAi } from './activation';
import { ASSISTANT_TITLE } from './ask-copy';

type ActivationSheetProps = { visible: boolean; onClose: () => void; onActivated: () => void };

export function ActivationSheet({ visible, onClose, onActivated }: ActivationSheetProps) {
  const { services, refresh } = useApp();
  const report = useFailureReport();
  const { isBusy, run } = useBusy();

  // The order matters: refresh and onActivated come after activateAi has resolved. When it
  // rejects, both are skipped, so the caller isn't told to move on to the asking sheet.
  async function activate(): Promise<void> {
    await activateAi(services);
    refresh();
    onActivated();
  }

  return (
    <Sheet
      visible={visible}
      title={ASSISTANT_TITLE}
      sub="Décrivez votre envie, Ivro vous conseille dans votre catalogue. Il faut pour cela activer l’intelligence."
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Plus tard" onPress={onClose} />
          <Button
            icon="speech"
            label="Activer"
            disabled={isBusy}
            onPress={() => run(activate).catch(report('ai_not_activated'))}
          />
        </>
      }
    >
      <View style={styles.body}>
        <T muted>{AI_DISCLOSURE}</T>
        <T muted>Vous pourrez la désactiver dans Réglages › Intelligence.</T>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  body: { gap: space.s3 },
});
