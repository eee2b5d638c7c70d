/*
 * Lays out the first step: an emblem if the height allows one, the centred heading, and the button
 * that calls `onBegin`.
 */
import { StyleSheet } from 'react-native';
import { Button, IvroWave, useScreenLayout } from '@/ui';
import { StepHead } from './StepHead';

// The title, the lead, the button and the margins come first: the emblem takes what they leave.
const HEIGHT_OF_THE_REST = 310;
const MIN_EMBLEM = 100;

export function WelcomeStep({ onBegin }: { onBegin: () => void }) {
  const { compact, height } = useScreenLayout();
  // On a compact screen, a height of 667 leaves 357 and the cap gives 220. A height of 400 leaves
  // 90, which is under `MIN_EMBLEM`, so the emblem is dropped.
  const emblemSize = Math.min(height - HEIGHT_OF_THE_REST, compact ? 220 : 280);
  return (
    <>
      {emblemSize >= MIN_EMBLEM && <IvroWave size={emblemSize} />}
      <StepHead
        step={0}
        title="Toute votre télé. Sans le désordre."
        breakBefore="Sans"
        lead="Ivro réunit vos sources, range les chaînes et ne garde que ce qui vous parle."
      />
      <Button
        variant="light"
        label="Commencer"
        style={compact ? styles.across : styles.centred}
        onPress={onBegin}
      />
    </>
  );
}

const styles = StyleSheet.create({
  across: { alignSelf: 'stretch', height: 54, marginTop: 22 },
  centred: { alignSelf: 'center', minWidth: 220, height: 52 },
});
